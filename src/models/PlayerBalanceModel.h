#pragma once
#include "models/IParseble.h"
#include "models/balance/IMetaMoneyUpdateFilter.h"

namespace models {

// The player's balances, taken from the "playerBalance" of any answer.
class PlayerBalanceModel : public Owner, public IParseble {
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
  using Told = std::map<std::string, Moment>;  // when the last request that told of this part was sent

  Json StillNew(const Json& change, Moment sent, Told& told);
  void TryUpdateData(PlayerBalanceData data);
  bool IsUpdateMetaMoney(PlayerBalanceData& dataNew) const;
  std::vector<Ref<IMetaMoneyUpdateFilter>> metaMoneyUpdateFilters;
  Moment moved;  // when money last did, as far as the client knows
  Told asked, ordered;
};

}  // namespace models
