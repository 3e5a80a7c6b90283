#pragma once
#include "core/CountryData.h"
#include "engine/scene/Component.h"

namespace services {

// The language that the player reads: the one chosen last, else the market's first.
class LanguageManager : public Component {
 public:
  void ChangeLanguage();  // to the next one; the client starts anew from its first scene
  const std::string& LangButtonText() const { return langButtonText; }
  int NumberOfLanguages() const;

  void OnCreate() override;

 private:
  std::string lang, langButtonText;
};

}  // namespace services
