#pragma once
#include <algorithm>
#include <array>
#include <functional>
#include <optional>
#include <vector>

#include "core/Manager.h"
#include "core/names/GameName.h"
#include "features/lootboxes/BoxRequests.h"
#include "features/lootboxes/LootBoxCardProxy.h"
#include "services/push/NotificationsAdapter.h"
#include "shell/network/HiddenRecoveryManager.h"
#include "shell/notifications/NotificationInterfaces.h"
#include "shell/pages/IPageNavigator.h"

namespace features::lootboxes {

// The player's boxes: takes those that the casino gives, and opens them. One that was open as he came is shown in the
// lobby, once; until it is there, no other popup opens there. One that he has left himself waits where he opens them.
class LootBoxCardManager : public Manager, public INotificationBlocker, public IHiddenRecover, public IBonusGameOpener {
 public:
  void OnStart() override;

  void GetBox(BonusBalanceType type);  // opens one on top of the present page, or goes on with one that stands open
  void GetAmountBoxes();               // takes those that the casino has given
  void FinishLootBox(BonusBalanceType type, std::function<void(bool)> done);
  double AmountOfBoxes(BonusBalanceType type);  // also those that he hasn't taken yet, and one that stands open
  bool StandsOpen(BonusBalanceType type) { return Find(type) && Find(type)->StandsOpen(); }

  Event<> OpenChanged;  // a box has opened, or was emptied: he may have left its page before

  void OpenBonusGame(BonusBalanceType type) override { GetBox(type); }  // of a message
  bool CurrentBlockerState() const override {
    return !IsInLobby() || std::ranges::none_of(boxes, &LootBoxCardProxy::IsHalfOpen);
  }
  bool Condition(const ReqEvtArgs& answer) const override {
    return answer.route == BoxRequests::box || answer.route == BoxRequests::superBox;
  }
  void Recover(const ReqEvtArgs& answer) override;

 private:
  LootBoxCardProxy* Find(BonusBalanceType type);
  void TellNoBox(BonusBalanceType type);
  void CheckRecovery(bool isDemo);
  void SettleNext();
  void OnPlayed(BonusBalanceType type, const std::optional<LootBoxAnswer>& answer);
  void Show(BonusBalanceType type, const LootBoxAnswer& answer);
  void Fail(BonusBalanceType type);
  static bool IsPageOpen();

  std::array<LootBoxCardProxy, 2> boxes{{{GameName::MysteryBox, BonusBalanceType::MYSTERY_BOX},
                                         {GameName::SuperMysteryBox, BonusBalanceType::SUPER_MYSTERY_BOX}}};
  std::vector<BonusBalanceType> unsettled;  // kinds of which one may be half open
  std::vector<BonusBalanceType> unknown;    // the casino didn't say whether one is: the next visit to the lobby asks
  BonusBalanceType awaited = BonusBalanceType::None;  // its page shows it closed
  bool isSettling = false;
};

}  // namespace features::lootboxes
