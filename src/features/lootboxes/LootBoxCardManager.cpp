#include "features/lootboxes/LootBoxCardManager.h"

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "models/PlayerModel.h"
#include "services/popups/ShowPopup.h"

namespace features::lootboxes {
namespace {
const Component::Known<LootBoxCardManager> known;
}

void LootBoxCardManager::OnStart() {
  if (auto* recovery = GetController<HiddenRecoveryManager>()) recovery->AddHiddenRecover(this);
  if (auto* adapter = GetController<NotificationsAdapter>()) adapter->AddBlocker(this);
  if (auto* navigator = GetController<IPageNavigator>()) {
    navigator->PageChanged.Subscribe(this, [this](IPage*) {
      for (BonusBalanceType type : std::exchange(unknown, {})) AddUnique(unsettled, type);
      SettleNext();
    });
    navigator->OverlappedPageChanged.Subscribe(this, [this](IPage*) { SettleNext(); });
  }
  GetModel<PlayerModel>()->DemoUpdated.Subscribe(this, &LootBoxCardManager::CheckRecovery);
  GetModel<PlayerBalanceModel>()->BonusBalanceUpdated.Subscribe(this, &LootBoxCardManager::GetAmountBoxes);
  CheckRecovery(IsDemo());
}

LootBoxCardProxy* LootBoxCardManager::Find(BonusBalanceType type) {
  auto found = std::ranges::find(boxes, type, &LootBoxCardProxy::Type);
  return found == boxes.end() ? nullptr : &*found;
}

double LootBoxCardManager::AmountOfBoxes(BonusBalanceType type) {
  auto* box = Find(type);
  return box ? box->Balance() + box->UnconfirmedBalance() + (box->StandsOpen() ? 1 : 0) : 0;
}

bool LootBoxCardManager::IsPageOpen() {
  auto* navigator = GetController<IPageNavigator>();
  return navigator && navigator->VisiblePageId() == PageId::OpenSurprise;
}

// ---- boxes that the casino gives

void LootBoxCardManager::GetAmountBoxes() {
  if (IsDemo()) return;
  // The balance tells.
  for (LootBoxCardProxy& box : boxes)
    if (box.UnconfirmedBalance() > 0) box.ConfirmBalance([](bool) {});
}

// ---- opening one

void LootBoxCardManager::GetBox(BonusBalanceType type) {
  LootBoxCardProxy* box = Find(type);
  if (!box || (awaited != BonusBalanceType::None && IsPageOpen())) return;
  awaited = type;
  std::erase(unsettled, type);
  OpenPage(PageId::OpenSurprise, LootBoxAnswerType{{}, type}, true);
  if (box->StandsOpen()) {  // the casino refuses to open another one beside it
    AddUnique(unsettled, type);
    return SettleNext();
  }
  auto play = [this, box] { box->Play([this, type = box->Type()](const auto& answer) { OnPlayed(type, answer); }); };
  if (box->Balance() > 0) return play();
  box->ConfirmBalance([this, box, play](bool isKnown) {
    if (isKnown && box->Balance() <= 0) TellNoBox(box->Type());
    else play();
  });
}

// A message may come after he has opened its box. The page of the boxes then shows what he has.
void LootBoxCardManager::TellNoBox(BonusBalanceType type) {
  AddUnique(unknown, type);  // or it stands half open: the next visit to the lobby asks
  if (std::exchange(awaited, BonusBalanceType::None) != type || !IsPageOpen()) return;
  NeedController<IPageNavigator>()->ReturnPreviousPage();
  OpenPage(PageId::SurpriseNotify);
}

// If the player has left the page meanwhile, the box waits for him where he opens them.
void LootBoxCardManager::OnPlayed(BonusBalanceType type, const std::optional<LootBoxAnswer>& answer) {
  if (!answer && Contains(unsettled, type)) return;  // another one stands open: that is on its way
  bool isAwaited = awaited == type;                  // else the player has gone on to a box of the other kind
  if (isAwaited) awaited = BonusBalanceType::None;
  if (!answer) {
    AddUnique(unknown, type);  // it may be open all the same
    if (isAwaited) Fail(type);
    return;
  }
  if (isAwaited && IsPageOpen()) return Show(type, *answer);
  OpenChanged.Raise();
}

void LootBoxCardManager::Show(BonusBalanceType type, const LootBoxAnswer& answer) {
  OpenChanged.Raise();
  OpenPage(PageId::OpenSurprise, LootBoxAnswerType{answer, type}, true);
}

// He may have opened it on another device: then he sees that none is left.
void LootBoxCardManager::Fail(BonusBalanceType type) {
  if (!IsPageOpen()) return;
  awaited = type;
  Find(type)->ConfirmBalance([this, type](bool isKnown) {
    LootBoxCardProxy& box = *Find(type);
    if (isKnown && box.Balance() <= 0 && !box.StandsOpen()) return TellNoBox(type);
    if (std::exchange(awaited, BonusBalanceType::None) != type || !IsPageOpen()) return;
    NeedController<IPageNavigator>()->ReturnPreviousPage();
    if (!box.WasExplained()) services::ShowPopup(PopupData::Universal, "Error", "LootBox_Refused", {"Close"});
  });
}

void LootBoxCardManager::FinishLootBox(BonusBalanceType type, std::function<void(bool)> done) {
  if (LootBoxCardProxy* box = Find(type))
    box->Finish([this, type, done = std::move(done)](bool isFinished) {
      if (isFinished) {
        std::erase(unknown, type);
        std::erase(unsettled, type);
        OpenChanged.Raise();
      }
      done(isFinished);
    });
}

// ---- what was left half open

void LootBoxCardManager::CheckRecovery(bool isDemo) {
  for (LootBoxCardProxy& box : boxes) box.LetGo();
  isSettling = false;
  awaited = BonusBalanceType::None;
  unsettled.clear();
  unknown.clear();
  if (IsPageOpen()) NeedController<IPageNavigator>()->ReturnPreviousPage();  // with another player's box
  if (isDemo) return;
  unsettled = {BonusBalanceType::MYSTERY_BOX, BonusBalanceType::SUPER_MYSTERY_BOX};
  SettleNext();
  GetAmountBoxes();
}

void LootBoxCardManager::Recover(const ReqEvtArgs& answer) {
  AddUnique(unsettled,
            answer.route == BoxRequests::box ? BonusBalanceType::MYSTERY_BOX : BonusBalanceType::SUPER_MYSTERY_BOX);
  isSettling = false;  // what was asked before counts no more
  SettleNext();
}

// One after the other, and never over a game.
void LootBoxCardManager::SettleNext() {
  auto canShow = [this](BonusBalanceType type) { return IsInLobby() || (IsPageOpen() && awaited == type); };
  auto next = std::ranges::find_if(unsettled, canShow);
  if (isSettling || next == unsettled.end()) return;
  isSettling = true;
  const bool stoodOpen = Find(*next)->StandsOpen();
  Find(*next)->RecoverUnfinished([this, canShow, type = *next, stoodOpen](bool isKnown, const auto& answer) {
    isSettling = false;
    // He wanted to go on with it, and has gone back: it waits where he opens them.
    if (!canShow(type) && awaited == type && StandsOpen(type)) std::erase(unsettled, type);
    // Not now: the next visit to the lobby asks again. Or the player has opened one of this kind meanwhile.
    if (!canShow(type) || !Contains(unsettled, type)) return SettleNext();
    std::erase(unsettled, type);
    bool wasAwaited = std::exchange(awaited, BonusBalanceType::None) == type;
    if (answer) return Show(type, *answer);
    if (isKnown && wasAwaited && stoodOpen) return GetBox(type);  // emptied on another device: the next one
    if (wasAwaited ? !StandsOpen(type) : !isKnown) AddUnique(unknown, type);
    if (wasAwaited) Fail(type);
    SettleNext();
  });
}

}  // namespace features::lootboxes
