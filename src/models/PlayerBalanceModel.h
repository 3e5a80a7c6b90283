#pragma once
#include <chrono>
#include <map>
#include <string>
#include <vector>

#include "models/IParsable.h"
#include "models/balance/IMetaMoneyUpdateFilter.h"

namespace models {

// The player's balances, taken from the "playerBalance" of any answer.
class PlayerBalanceModel : public Owner, public IParsable {
 public:
  Decimal Balance() const { return PlayerBalance.Balance; }
  PlayerBalanceData PlayerBalance;
  Decimal ClientBalance;  // what the top panel shows; while it differs, every answer announces the balance again

  Event<> PiggyModelUpdated;
  Event<> BonusBalanceUpdated;
  Event<> NoMoneyBalance;

  void NoMoneyBonusCheck();  // after a round: the player may be out of money
  void RegisterMetaMoneyUpdateFilter(IMetaMoneyUpdateFilter* filter);
  void UnregisterMetaMoneyUpdateFilter(IMetaMoneyUpdateFilter* filter);

  void Parse(const ReqEvtArgs& args, const RequestInfo& requestInfo) override;
  void UpdateModel() override { ModelUpdated.Raise(); }
  void ResetModel() override;
  void ResetAllListeners() override { ModelUpdated.Clear(); }

 private:
  using Moment = std::chrono::steady_clock::time_point;
  // Of a part of the balance: when the last question and the last order whose answers held it were sent, and when the
  // last of these orders was answered.
  struct Updates {
    Moment asked, ordered, moved;
  };

  Json StillNew(const Json& change, Moment sent, bool isQuestion, bool& isDated);
  void TryUpdateData(PlayerBalanceData data);
  bool TakeMetaMoney(PlayerBalanceData& dataNew) const;
  std::vector<Ref<IMetaMoneyUpdateFilter>> metaMoneyUpdateFilters;
  std::map<std::string, Updates> updates;  // by part
};

}  // namespace models
