#pragma once
#include <string>

#include "core/Manager.h"
#include "core/market/CountryData.h"

namespace services {

// The language that the player reads: the one chosen last, else the market's first.
class LanguageManager : public Manager {
 public:
  void ChangeLanguage();                      // to the next one; the client starts anew from its first scene
  void SetLanguage(const std::string& code);  // likewise; nothing for the one that is read, or one that isn't offered
  const std::string& LangButtonText() const { return langButtonText; }
  int NumberOfLanguages() const;

  void OnCreate() override;

 private:
  std::string lang, langButtonText;
};

}  // namespace services
