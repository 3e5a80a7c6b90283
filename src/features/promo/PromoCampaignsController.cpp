#include "features/promo/PromoCampaignsController.h"

#include "api/BalanceSync.h"
#include "api/ReadAnswer.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "core/pages/Underway.h"
#include "features/promo/CampaignRequests.h"
#include "models/GameData.h"
#include "models/PromoCampaignsModel.h"
#include "play/page/GamePage.h"
#include "services/popups/ShowPopup.h"
#include "shell/pages/VariantPageController.h"

namespace features::promo {
namespace {
const Component::Known<PromoCampaignsController> known;
}  // namespace

void PromoCampaignsController::OnStart() {
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, &PromoCampaignsController::OnPageChanged);
  EventBusController::On<GameOpened>().Subscribe(this, &PromoCampaignsController::OnGameOpened);
}

bool PromoCampaignsController::IsFeatureEnabled() const {
  auto* variants = GetController<VariantPageController>();
  return variants && variants->GetIdVariantPage(PageId::BonusPage) == 1;
}

// ---- the page's needs

void PromoCampaignsController::UpdateBonusBalances() {
  GetModel<PromoCampaignsModel>()->SetBonusesUpdateStarted(true);
  auto finish = SoonAtLatest(this, [this, mine = ++lastUpdate] {
    if (mine == lastUpdate) GetModel<PromoCampaignsModel>()->FinishBonusesUpdate();
  });
  // A frame later: the list may come together with the bonuses.
  balances.Ask(Quietly(CampaignRequests::GetBonusBalance()),
               [this, finish](const ReqEvtArgs&) { CallLater(this, 0, finish); });
}

void PromoCampaignsController::CheckNewCampaignsAvailable(std::function<void(bool)> then) {
  if (!IsFeatureEnabled() || IsDemo()) return;
  news.Ask(Quietly(CampaignRequests::CheckNewCampaignsAvailable()), [then](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) then(answer.parsedContent["exist"].Bool());
  });
}

// ---- in a game

void PromoCampaignsController::OnGameOpened(const GameOpened& opened) {
  game = &opened.page;
  gameId = opened.page.Report().ServerId();
  if (opened.page.Play().Panel()->BetType() == play::BetType::Battle) return Leave();  // nothing counts there
  if (IsFeatureEnabled() && !IsDemo()) terms.Watch();
}

void PromoCampaignsController::AskForProgress() {
  progress.Ask(Quietly(CampaignRequests::CheckGameExistInCampaigns(gameId)),
               [this](const ReqEvtArgs& answer) { OnProgress(answer); });
}

void PromoCampaignsController::OnProgress(const ReqEvtArgs& answer) {
  auto data = ReadAnswer<GameProgressCampaignData>(answer);
  if (!game || !data) return;
  terms.Heard();
  if (!data->Exist) {
    terms.Leave();
    if (!progressBarWidget) return;
    progressBarWidget->Host()->Destroy();
    return TellOver();
  }
  if (!progressBarWidget) {
    auto* panel = game->GetBelow<BetView>();
    if (!panel) return;
    progressBarWidget = bar.Build<PromoGameProgressBar>(panel->Host());
    progressBarWidget->Host()->SetAsFirst();
    progressBarWidget->Missed.Subscribe(this, &PromoCampaignsController::AskForProgress);
  }
  progressBarWidget->Set(*data, gameId);
}

// He may be betting for prizes that can't be won any more. A round that he plays ends first.
void PromoCampaignsController::TellOver() {
  WhenNothingIsUnderway([page = VisiblePage(), player = CurrentPlayer()] {
    if (page == VisiblePage() && player == CurrentPlayer())  // else he doesn't bet here any more
      services::ShowPopup(PopupData::Universal, "Attention", "CampaignOverInGame", {"Continue"});
  });
}

void PromoCampaignsController::Leave() {
  terms.Leave();
  progress.LetGo();
  if (progressBarWidget) progressBarWidget->Host()->Destroy();
}

}  // namespace features::promo
