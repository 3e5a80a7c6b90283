#pragma once
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>

#include "engine/base/Event.h"

namespace engine {

// Every text that a player reads is a term, translated here. The tables in assets/Localizations/*.csv ship with the
// program, so that a term has a text before anything was downloaded; each room brings its own file. What the casino
// sends stands above them.
//
//   term,en,ru
//   Close,Close,Закрыть
class Localization : public Owner {
 public:
  static Localization& Instance();

  const std::string& LanguageCode() const { return language; }
  void SetLanguage(std::string code);

  std::string GetTranslation(std::string_view term) const;  // empty when there is none, which is logged once a term
  std::optional<std::string> FindTranslation(std::string_view term) const { return FindTranslation(term, language); }
  std::optional<std::string> FindTranslation(std::string_view term, std::string_view languageCode) const;

  enum class Import { Replace, Merge };  // Replace forgets what was imported before, never what ships
  void ImportCsv(std::string_view table, Import mode);

  // The language or its tables have changed: what shows a translated text must set it again.
  Event<> Changed;

 private:
  Localization();
  // Language, term, text.
  using Table = std::map<std::string, std::unordered_map<std::string, std::string>, std::less<>>;
  static void Read(std::string_view csv, Table& into);

  std::string language = "en";
  Table shipped, imported;
  mutable std::set<std::string, std::less<>> reported;
};

inline std::string Term(std::string_view term) { return Localization::Instance().GetTranslation(term); }

}  // namespace engine
