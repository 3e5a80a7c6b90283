#include "games/zandorin/ChoosePopup.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Lists.h"

namespace games::zandorin {
namespace {
const Component::Known<SelectGameButton> button;
const Component::Known<ZandorinChoosePopup> popup;

constexpr const char *lastVolatility = "ZandorinLastSelectedVolatility", *lastGame = "ZandorinLastSelectedGame";
PrefsDataType Prefs() { return IsDemo() ? PrefsDataType::Demo : PrefsDataType::Custom; }
int Remembered(const char* key) { return CustomPrefsManager::Instance().GetPref(key, -1, Prefs()); }
void Remember(const char* key, int value) { CustomPrefsManager::Instance().SetPrefValue(key, value, Prefs(), true); }
}  // namespace

void SelectGameButton::SetSelect(bool isSelect) {
  plate->SetPictureName(isSelect ? selectedSprite : baseSprite);
  gameImage->SetAlpha(isSelect ? 1 : 0.6f);
  ScaleTo(Host(), isSelect ? 1.06f : 1, 0.2f).SetEase(Ease::OutBack);
}

std::vector<int> ZandorinChoosePopup::OfferedGames() {
  std::vector<int> games{1, 2, 3, 4};
  if (auto* config = GetController<RemoteConfig>())
    for (int closed :
         ReadValue<std::vector<int>>(config->GetJsonValue(RemoteConfigParam::ZandorinDisabledIds)["disabled_ids"]))
      std::erase(games, closed);
  return games;
}

void ZandorinChoosePopup::OnStart() {
  for (int i = 0; i < std::ssize(volatilityButtons); ++i)
    volatilityButtons[i]->Clicked.Subscribe(this, [=, this] { SelectVolatility(i + 1); });
  for (const auto& one : gameButtons)
    one->button->Clicked.Subscribe(this, [this, index = one->gameIndex] { SelectGame(index); });
  if (IPlayer::Current) IPlayer::Current->DemoUpdated.Subscribe(this, &ZandorinChoosePopup::OnDemoUpdated);
  OnDemoUpdated(IsDemo());
}

// Whoever tries the client begins anew each time.
void ZandorinChoosePopup::OnDemoUpdated(bool demo) {
  if (!demo) return;
  Remember(lastVolatility, -1);
  Remember(lastGame, -1);
}

void ZandorinChoosePopup::Show(Vec2 showPosition, Vec2 hidePosition, services::PopupBackgroundController* background) {
  std::vector<int> games = OfferedGames();
  for (const auto& one : gameButtons) one->Host()->SetActive(Contains(games, one->gameIndex));
  int volatility = Remembered(lastVolatility), game = Remembered(lastGame);
  SelectVolatility(volatility >= 1 && volatility <= std::ssize(volatilityButtons) ? volatility : 1);
  SelectGame(Contains(games, game) ? game : games.empty() ? 1 : games.front());
  PopupUniversal::Show(showPosition, hidePosition, background);
}

void ZandorinChoosePopup::SelectVolatility(int volatility) {
  selectedVolatility = volatility;
  for (int i = 0; i < std::ssize(volatilityButtons); ++i)
    if (auto* image = volatilityButtons[i]->Get<Image>())
      image->SetPictureName(i + 1 == volatility ? selectedSprite : unselectedSprite);
}

void ZandorinChoosePopup::SelectGame(int index) {
  selectedGame = index;
  for (const auto& one : gameButtons) one->SetSelect(one->gameIndex == index);
}

void ZandorinChoosePopup::OnClickOk() {
  MakeButtonInteractable(0, false);
  PopupUniversal::OnClickOk();
  Remember(lastVolatility, selectedVolatility);
  Remember(lastGame, selectedGame);
  if (auto told = std::exchange(chosen, nullptr)) told(selectedVolatility, selectedGame);
}

}  // namespace games::zandorin
