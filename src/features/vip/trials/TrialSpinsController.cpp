#include "features/vip/trials/TrialSpinsController.h"

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Ratio.h"
#include "engine/data/Localization.h"
#include "features/vip/VipLooks.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "play/page/GamePage.h"
#include "services/audio/AudioManager.h"
#include "services/popups/IPopupManager.h"
#include "shell/network/NetworkErrorsManager.h"
#include "shell/pages/PageNavigator.h"

namespace features::vip {
namespace {
const Component::Known<TrialSpinCounter> counter;
const Component::Known<EndTrialSpinsPopup> popup;
const Component::Known<TrialSpinsController> known;
}  // namespace

VipStatus LowestOf(const std::vector<VipStatus>& statuses) {
  auto lowest = std::ranges::min_element(statuses);
  return lowest == statuses.end() ? VipStatus::None : *lowest;
}

void TrialSpinCounter::Set(VipStatus status, int left, int all) {
  if (emblem) emblem->SetPictureName(EmblemOf(status));
  if (count) count->SetText(std::to_string(left));
  if (ring) ring->SetFill(Ratio(left, all));
}

void EndTrialSpinsPopup::UpdateData(const Param& data) {
  VipStatus status = data.Or(VipStatus::None);
  seal->SetActive(status != VipStatus::None);
  if (status == VipStatus::None) return;
  emblem->SetPictureName(EmblemOf(status));
  Color color = ColorOf(status);
  for (const auto& image : {back, border}) image->SetColor({color.r, color.g, color.b, image->GetAlpha()});
}

void TrialSpinsController::OnStart() {
  if (auto* errors = GetController<NetworkErrorsManager>())
    errors->TrialBetsEnded.Subscribe(this, &TrialSpinsController::ShowEndTrialPopUp);
  if (auto* vip = GetController<VipManager>()) vip->VipUpdated.Subscribe(this, &TrialSpinsController::CheckWidget);
  EventBusController::On<GameOpened>().Subscribe(this, &TrialSpinsController::OnGameOpened);
  EventBusController::On<TrialSpinsChanged>().Subscribe(this, [this](const TrialSpinsChanged& now) { Show(now.left); });
  EventBusController::On<GameClosed>().Subscribe(this, [this](const GameClosed&) { RemoveCounter(); });
}

// ---- the counter

void TrialSpinsController::OnGameOpened(const GameOpened& game) {
  RemoveCounter();
  currentData = game.data;
  place = game.page.Play().Panel()->TrialSpinSpawnPoint();
  Show(game.page.TrialSpins());
}

void TrialSpinsController::RemoveCounter() {
  if (widget) widget->Host()->Destroy();  // the rest stays: a push may lock the open game, and unlock it again
}

void TrialSpinsController::Show(std::optional<int> left) {
  auto* vip = GetController<VipManager>();
  bool counts = left && *left >= 0 && place && currentData && vip && !currentData->enableStatuses.empty() &&
                !Contains(currentData->enableStatuses, vip->GetVipStatus());
  if (!counts) return RemoveCounter();
  if (!widget) widget = prefab.Build<TrialSpinCounter>(place);
  if (widget) widget->Set(LowestOf(currentData->enableStatuses), *left, currentData->numberOfGameTrialBets);
}

// The status may have opened the game meanwhile.
void TrialSpinsController::CheckWidget() {
  auto* vip = GetController<VipManager>();
  if (widget && currentData && Contains(currentData->enableStatuses, vip->GetVipStatus())) widget->Host()->Destroy();
}

// ---- the end

void TrialSpinsController::ShowEndTrialPopUp() {
  auto* popups = GetController<IPopupManager>();
  auto* navigator = GetController<PageNavigator>();
  if (!popups || !navigator) return;
  LobbyGameInfo* info = GetModel<LobbyModel>()->GetGameLobbyGameInfo(GameOf(navigator->CurrentPageId()).number);
  VipStatus needed = LowestOf(info ? info->EnableStatuses : std::vector<VipStatus>());
  if (needed == VipStatus::None && currentData) needed = LowestOf(currentData->enableStatuses);
  bool isKnown = needed != VipStatus::None;

  Localization& words = Localization::Instance();
  IPopup* popup = popups->Show(PopupData::EndTrialBets);
  popup->UpdateData(needed);
  popup->UpdateTitle(words.GetTranslation("TrialSpinsEnd"));
  popup->UpdateMainText(isKnown ? Format(words.GetTranslation("trialSpin_end_popup_description"), NameOf(needed))
                                : words.GetTranslation("TrialSpinsEndAny"));
  popup->UpdateButtonText(0, words.GetTranslation("trialSpin_end_popup_button"));
  popup->UpdateButtonText(1, words.GetTranslation("TrialSpinsToLobby"));
  popup->AddButtonCallback(0, [] {
    OpenPageInstead(PageId::VipPrivilege, SubPageId::VipGetStatusInfo);
    PlaySound("Quorvel_lobby");
  });
  popup->AddButtonCallback(1, [] { OpenPage(PageId::GameSelector); });
}

}  // namespace features::vip
