#include "engine/data/Localization.h"

#include "engine/data/Assets.h"
#include "engine/data/Csv.h"
#include "engine/data/SpareLanguage.h"

namespace engine {

static std::string spare;

void SetSpareLanguage(std::string code) { spare = std::move(code); }

Localization& Localization::Instance() {
  static Localization& instance = *new Localization;  // stands until the last listener is gone
  return instance;
}

Localization::Localization() {
  for (const std::string& file : ListAssets("Localizations", ".csv")) Read(ReadAssetText(file).value_or(""), shipped);
}

void Localization::SetLanguage(std::string code) {
  if (code == language) return;
  language = std::move(code);
  Changed.Raise();
}

std::string Localization::GetTranslation(std::string_view term) const {
  if (auto text = FindTranslation(term)) return *text;
  if (!term.empty() && reported.emplace(term).second)
    MQLogger::LogWarning("No text in " + language + " for the term " + std::string(term));
  return FindTranslation(term, spare).value_or("");
}

std::optional<std::string> Localization::FindTranslation(std::string_view term, std::string_view languageCode) const {
  for (const Table* table : {&imported, &shipped}) {
    auto texts = table->find(languageCode);
    if (texts == table->end()) continue;
    if (auto text = texts->second.find(std::string(term)); text != texts->second.end()) return text->second;
  }
  return {};
}

void Localization::ImportCsv(std::string_view table, Import mode) {
  if (mode == Import::Replace) imported.clear();
  Read(table, imported);
  Changed.Raise();
}

void Localization::Read(std::string_view csv, Table& into) {
  auto rows = ParseCsv(csv);
  if (rows.empty()) return;
  const std::vector<std::string>& languages = rows.front();
  for (const auto& row : std::span(rows).subspan(1))
    for (size_t i = 1; i < row.size() && i < languages.size(); ++i)
      if (!row[i].empty()) into[languages[i]].insert_or_assign(row[0], row[i]);
}

}  // namespace engine
