/*
 * Opens the battles at the step that fits the player's state, after a few questions to the casino.
 * Activate starts a chain: the link, the profile, the current bid, then a sub page or the lobby's
 * handling of the bid. An invitation from a link leaves the chain early and goes straight to the
 * lobby. Answers come later, so the handlers test isActive and do nothing on a page that isn't
 * open. The loading screen ends when the navigator reports a sub page.
 */
#include "features/battles/BattleRootPage.h"

#include "api/requests/ServiceRequests.h"
#include "core/ControllersManager.h"
#include "core/EventBusController.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/base/Log.h"
#include "features/battles/BattleController.h"
#include "features/battles/BattleLobbyController.h"
#include "services/audio/AudioManager.h"
#include "services/popups/ShowPopup.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/pages/LocationEvent.h"

namespace features::battles {
namespace {

const Component::Known<BattleRootPage> known;
const Action::Known openPersonal("OpenPersonal", &BattleRootPage::OpenPersonal);

constexpr double mostDifference = 30;  // seconds between the phone's clock and the casino's

BattleController* Battle() { return GetController<BattleController>(); }

// From inside the client it is a record, from a link its text. Nothing for a text that isn't one.
std::optional<DeepLinkBattleData> ReadLink(const Param& param) {
  // No parameter and an empty text both mean the ordinary opening, without a bid's code. A text
  // that is JSON but no object, such as [1], gives nothing, just like one that can't be parsed.
  if (param.Empty()) return DeepLinkBattleData{TypeDeepLink::OpenBattle, ""};
  if (auto* own = param.Find<DeepLinkBattleData>()) return *own;
  auto* text = param.Get<std::string>();
  auto json = text ? Json::Parse(*text) : std::nullopt;
  if (text && text->empty()) return DeepLinkBattleData{TypeDeepLink::OpenBattle, ""};
  return json && json->IsObject() ? std::optional(ReadRecord<DeepLinkBattleData>(*json)) : std::nullopt;
}

}  // namespace

void BattleRootPage::OnStart() {
  for (const auto& tab : subPageTabs) {
    tab->Init();
    tab->TabClicked.Subscribe(this, &BattleRootPage::OnClickTab);
  }
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->SubPageChanged.Subscribe(this, &BattleRootPage::OnSubPageChanged);
  if (auto* profiles = GetController<ProfileAvatarManager>()) {
    profiles->ProfileAvatarChanged.Subscribe(this, &BattleRootPage::OnProfile);
    profiles->ChangeFailed.Subscribe(this, &BattleRootPage::OnProfileFailed);
  }
}

void BattleRootPage::Activate(const Param& param) {
  if (IsDemo()) return OpenSignIn();  // battles are played under a name
  disabledCanvas->SetEnabled(true);
  isActive = true;
  Battle()->ComeBack();
  PlaySound("Quorvel_lobby");
  for (const auto& subPage : subPages)
    if (subPage) subPage->Deactivate();
  tabs->SetActive(false);
  CheckClock();
  auto link = ReadLink(param);
  if (!link) MQLogger::LogError("The battle page can't open with what it was given");
  const auto& bid = Lobby()->Bid();
  // With his own link he goes on to CheckProfile instead of accepting himself, and GetCurrentBid
  // then finds the bid as his invitation.
  const bool isOwn = link && bid && bid->IsMine() && bid->Code == link->BidCode;  // he tries his own link
  if (link && link->Type == TypeDeepLink::InviteFriend && !isOwn)
    return loadingContent->Ask([code = link->BidCode] { Lobby()->PreAcceptBattle(code); });
  loadingContent->Ask([this] { CheckProfile(); });
}

void BattleRootPage::Deactivate() {
  DefaultPage::Deactivate();
  // Lets go of the clock and of the wait for the profile, so that a late answer doesn't raise a
  // popup or the face editor over another page.
  clock.LetGo();
  waitsForProfile = false;
  if (loadingContent) loadingContent->Forget();
}

// ---- before anything shows

void BattleRootPage::CheckClock() {
  Request request = Quietly(ServiceRequests::GetServerTime());
  clock.Ask(request, [](const ReqEvtArgs& answer) {
    long long now = ReadRecord<ServerTimeData>(answer.parsedContent).currentTimestamp;
    if (!answer.IsSuccessResponse() || now <= 0) return;
    // The difference counts in both directions: a phone 31 seconds ahead or behind gets the popup,
    // one at exactly 30 doesn't. The time that the answer took to arrive is part of it.
    if (std::abs((DateTime::FromUnixMs(now) - DateTime::UtcNow()).TotalSeconds()) <= mostDifference) return;
    auto leave = [] { OpenPageWhenFree(PageId::GameSelector); };
    ShowPopup(PopupData::Universal, "Battles_Feature_31", "Battles_Feature_83", {"Battles_ErrorPopup_button", leave});
  });
}

void BattleRootPage::CheckProfile() {
  auto* profiles = GetController<ProfileAvatarManager>();
  if (!profiles) return GetCurrentBid();
  // Has to be set before OnProfile is called, which does nothing without it.
  waitsForProfile = true;
  if (profiles->Saved()) return OnProfile(*profiles->Saved(), ChangeProfileType::GetProfile);
  if (!profiles->IsBusy()) profiles->CheckEmptyAvatar();
}

// A player without a face chooses one first: it is what opponents see.
void BattleRootPage::OnProfile(const ProfileSettingsData& data, ChangeProfileType) {
  // The flag is cleared as it is read, so one CheckProfile leads to one question about the bid,
  // however often the profile changes afterwards.
  if (!isActive || !std::exchange(waitsForProfile, false)) return;
  if (data.needSetup) personal->Open(false);
  GetCurrentBid();
}

void BattleRootPage::OnProfileFailed(ChangeProfileType) {
  if (isActive && std::exchange(waitsForProfile, false)) loadingContent->Fail();
}

void BattleRootPage::GetCurrentBid() {
  auto answered = [this](const std::optional<BidData>& bid) {
    if (isActive) OnGetCurrentBid(bid);
  };
  Lobby()->GetCurrentBid(answered, [this] {
    if (isActive) loadingContent->Fail();
  });
}

void BattleRootPage::OnGetCurrentBid(const std::optional<BidData>& bid) {
  // A battle that runs: the line tells it anew, which opens its game.
  if (bid && bid->Status == StatusBidType::BATTLING && !Battle()->HasLeft()) return Battle()->CreateSSE(true);
  bool isInvitation = bid && bid->PairType == PairType::FRIEND && bid->Status == StatusBidType::REQUESTED;
  auto* navigator = GetController<IPageNavigator>();
  // The main page is for no bid, a bid without a status, somebody else's invitation and a battle
  // that he has left. BATTLING gets here only with HasLeft, as the test above has returned
  // otherwise; the popup then tells him of that battle.
  if (!bid || bid->Status == StatusBidType::None || bid->Status == StatusBidType::BATTLING ||
      (isInvitation && !bid->IsMine())) {
    navigator->TryActivateSubPage(SubPageId::BattleMain);
    EventBusController::Publish(LocationEvent{pageIdentifier});
    if (bid && bid->Status == StatusBidType::BATTLING) News()->ShowPopupHasActiveBattle(*bid);
    return;
  }
  if (isInvitation) navigator->TryActivateSubPage(SubPageId::BattleInvite);
  Lobby()->FollowStatus(*bid);
}

// ---- tabs

void BattleRootPage::OnClickTab(SubPageTab* tab) {
  if (!tab->IsSelected()) NeedController<IPageNavigator>()->TryActivateSubPage(tab->SubPageId());
}

void BattleRootPage::OnSubPageChanged(ISubPage* subPage) {
  if (!isActive || !subPage) return;
  loadingContent->Arrive();
  // A sub page that no tab stands for leaves this false, which hides the whole row.
  bool hasChoice = false;
  for (const auto& tab : subPageTabs) {
    bool isShown = tab->SubPageId() == subPage->SubPage();
    hasChoice |= isShown;
    tab->SelectTab(isShown);
  }
  tabs->SetActive(hasChoice);
}

}  // namespace features::battles
