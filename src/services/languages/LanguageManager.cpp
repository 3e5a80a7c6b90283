#include "services/languages/LanguageManager.h"

#include "api/Restart.h"
#include "core/Analytic.h"
#include "core/market/CountryContainer.h"
#include "engine/data/Localization.h"
#include "engine/data/SpareLanguage.h"
#include "engine/files/Preferences.h"
#include "engine/scene/World.h"
#include "engine/ui/Preview.h"

namespace services {
namespace {

const Component::Known<LanguageManager> known;

constexpr std::string_view langKey = "language";

const Preview::Setting setting("lang", [](const std::string& code) {
  Preferences::Shared().Set(langKey, code);  // for a client that starts
  Localization::Instance().SetLanguage(code);
});
const std::vector<LangCodeText>& Offered() { return CountryContainer::Current().languages; }

}  // namespace

int LanguageManager::NumberOfLanguages() const { return static_cast<int>(Offered().size()); }

void LanguageManager::OnCreate() {
  const std::string first = Offered().empty() ? "en" : Offered().front().langCode;
  lang = Preferences::Shared().GetText(langKey, first);
  auto chosen = std::ranges::find(Offered(), lang, &LangCodeText::langCode);
  if (chosen != Offered().end()) langButtonText = chosen->langBtnText;
  else lang = first;  // of another market
  SetSpareLanguage(first);
  Localization::Instance().SetLanguage(lang);
}

void LanguageManager::ChangeLanguage() {
  auto next = std::find_if(Offered().begin(), Offered().end(),
                           [&](const auto& one) { return lang.find(one.langCode) == lang.npos; });
  if (next != Offered().end()) SetLanguage(next->langCode);
}

void LanguageManager::SetLanguage(const std::string& code) {
  auto wanted = std::ranges::find(Offered(), code, &LangCodeText::langCode);
  if (wanted == Offered().end() || code == lang) return;
  lang = code;
  langButtonText = wanted->langBtnText;
  Preferences::Shared().Set(langKey, lang);
  Preferences::Shared().Save();
  // Every text on the screen changes at once; what servers wrote comes anew with the restart.
  Localization::Instance().SetLanguage(lang);
  Restart();
  Analytic::Send({"mq_change_language", {{{"mq_chosen_lang", lang}}}});
}

}  // namespace services
