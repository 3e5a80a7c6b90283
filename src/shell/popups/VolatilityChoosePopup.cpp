#include "shell/popups/VolatilityChoosePopup.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Lists.h"
#include "engine/data/Localization.h"

namespace shell {
namespace {
const Component::Known<VolatilityChoosePopup> popup;
const Component::Known<SelectSkinButton> skinButton;

constexpr const char* lastVolatility = "LastSelectedVolatility";
std::string NewKey(int skin) { return "IsFirstOpen_" + std::to_string(skin); }
}  // namespace

void VolatilityChoosePopup::OnStart() {
  if (IPlayer::Current) IPlayer::Current->DemoUpdated.Subscribe(this, &VolatilityChoosePopup::OnDemoUpdated);
  OnDemoUpdated(IsDemo());
}

// For a guest everything is marked as new again, each time.
void VolatilityChoosePopup::OnDemoUpdated(bool demo) {
  if (!demo) return;
  auto& prefs = CustomPrefsManager::Instance();
  for (int skin = 1; skin <= std::ssize(skinButtons); ++skin)
    prefs.SetPrefValue(NewKey(skin), true, PrefsDataType::Demo);
  prefs.SetPrefValue(lastVolatility, -1, PrefsDataType::Demo);
}

void VolatilityChoosePopup::Show(Vec2 showPosition, Vec2 hidePosition, PopupBackgroundController* background) {
  if (!std::exchange(isWired, true)) {
    for (int i = 0; i < std::ssize(volatilityChooseButtons); ++i)
      if (auto* one = volatilityChooseButtons[i].Get())
        one->Clicked.Subscribe(this, [=, this] { OnVolatilityClick(i + 1); });
    for (int i = 0; i < std::ssize(skinButtons); ++i)
      if (auto* one = skinButtons[i].Get(); one && one->button)
        one->button->Clicked.Subscribe(this, [=, this] { OnSkinClick(i); });
    if (randomSkinButton && randomSkinButton->button)
      randomSkinButton->button->Clicked.Subscribe(this, &VolatilityChoosePopup::SelectRandom);
  }
  auto* unlock = GetController<ISkinsUnlockController>();
  skins = unlock ? unlock->UnlockedGames() : std::vector<GameEntry>();
  std::erase_if(skins, [this](const GameEntry& one) { return one.id < 1 || one.id > std::ssize(skinButtons); });
  SetUpVolatilities(unlock);
  SetUpSkins();
  PopupUniversal::Show(showPosition, hidePosition, background);
}

void VolatilityChoosePopup::SetUpVolatilities(const ISkinsUnlockController* unlock) {
  auto available = unlock ? unlock->AvailableVolatilities() : std::vector<int>();
  for (int i = 0; i < std::ssize(volatilityChooseButtons); ++i)
    if (auto* one = volatilityChooseButtons[i].Get()) one->Host()->SetActive(Contains(available, i + 1));
  int wanted = CustomPrefsManager::Instance().GetPref(lastVolatility, -1, PrefsDataType::Custom);
  if (!Contains(available, wanted) && unlock) wanted = unlock->DefaultVolatility();
  if (!Contains(available, wanted)) wanted = available.empty() ? 1 : available.front();
  OnVolatilityClick(wanted);
}

bool VolatilityChoosePopup::IsNew(const GameEntry& entry) const {
  return !entry.skinNameIsForced &&
         CustomPrefsManager::Instance().GetPref(NewKey(entry.id), true, PrefsDataType::Custom);
}

std::string VolatilityChoosePopup::LabelOf(const GameEntry& entry) const {
  const auto& languages = Localization::Instance();
  if (IsNew(entry)) return languages.GetTranslation("tovarrin_new_game_button_text");
  return languages.LanguageCode() == "ru" ? entry.skinTagRu : entry.skinTagEn;
}

void VolatilityChoosePopup::SetUpSkins() {
  for (const auto& one : skinButtons)
    if (one) one->Host()->SetActive(false);
  for (const GameEntry& entry : skins) {
    auto* one = skinButtons[entry.id - 1].Get();
    if (!one) continue;
    one->Host()->SetActive(true);
    if (one->gift) one->gift->SetActive(IsNew(entry));
    if (std::string label = LabelOf(entry); one->text && !label.empty()) one->text->SetText(label);
  }
  auto newest = std::ranges::max_element(skins, {}, &GameEntry::openDate);
  if (newest == skins.end() || !IsNew(*newest)) return SelectRandom();
  if (randomSkinButton) randomSkinButton->Host()->SetActive(false);
  auto first = std::ranges::find(skins, true, &GameEntry::isOpenedToday);
  if (first == skins.end()) first = std::ranges::min_element(skins, {}, &GameEntry::order);
  OnSkinClick(first->id - 1);
}

void VolatilityChoosePopup::OnVolatilityClick(int volatility) {
  selectedInput = volatility;
  for (int i = 0; i < std::ssize(volatilityChooseButtons); ++i)
    if (auto* one = volatilityChooseButtons[i].Get())
      if (auto* image = one->Get<Image>())
        image->SetPictureName(i + 1 == volatility ? selectedSprite : unselectedSprite);
}

void VolatilityChoosePopup::Mark(SelectSkinButton* one, bool selected) {
  if (auto* image = one ? one->Get<Image>() : nullptr)
    image->SetPictureName(selected ? selectedSprite : unselectedSprite);
}

void VolatilityChoosePopup::OnSkinClick(int index) {
  isRandomSelected = false;
  selectedSkin = index + 1;
  Mark(randomSkinButton, false);
  for (int i = 0; i < std::ssize(skinButtons); ++i) Mark(skinButtons[i], i == index);
}

void VolatilityChoosePopup::SelectRandom() {
  OnSkinClick(skins.empty() ? 0 : TakeRandomly(skins, 1).front().id - 1);
  for (const auto& one : skinButtons) Mark(one, false);
  isRandomSelected = true;
  if (randomSkinButton) randomSkinButton->Host()->SetActive(true);
  Mark(randomSkinButton, true);
}

void VolatilityChoosePopup::AddButtonCallback(int, std::function<void(int, int)> callback) {
  chosen = std::move(callback);
}

void VolatilityChoosePopup::OnClickOk() {
  MakeButtonInteractable(0, false);
  constexpr const char* names[] = {"low", "medium", "high"};
  const char* volatility = selectedInput >= 1 && selectedInput <= 3 ? names[selectedInput - 1] : "error";
  Analytic::Send(
      {"mq_tovarrin_select", {{"skin_id", selectedSkin}, {"volatility", volatility}, {"random", isRandomSelected}}});
  PopupUniversal::OnClickOk();
  auto& prefs = CustomPrefsManager::Instance();
  prefs.SetPrefValue(lastVolatility, selectedInput, PrefsDataType::Custom, true);
  prefs.SetPrefValue(NewKey(selectedSkin), false, PrefsDataType::Custom, true);
  if (auto told = std::exchange(chosen, nullptr)) told(selectedInput, selectedSkin);
}

}  // namespace shell
