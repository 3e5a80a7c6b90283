#pragma once
#include "core/prizes/PrizeNames.h"
#include "engine/base/Param.h"
#include "engine/scene/Component.h"
#include "models/balance/MetaMoneyBalanceData.h"

namespace play {

// Shows how meta-money flies to the player's purse.
class IAddMetaMoneyFlyer {
 public:
  virtual ~IAddMetaMoneyFlyer() = default;
  virtual void Set(const std::vector<ExchangeRate>& exchangeRates, std::function<void()> callBack,
                   const Param& extraData) = 0;
};

// The base of those that stand for one reason of the gain. The flyer takes the one whose reason fits.
class FlyerMetaMoneyWithReasonPrefab : public Component, public IAddMetaMoneyFlyer {
 public:
  ReasonAddData ReasonAdd() const { return reasonAddData; }
  void Set(const std::vector<ExchangeRate>& exchangeRates, std::function<void()> callBack,
           const Param& extraData) override {}
  virtual void Init() {}
  virtual void SetActive(bool active) {}

  Event<ReasonAddData> OnEndAnimation;

 protected:
  void OnEndAnimationInvoke() { OnEndAnimation.Raise(reasonAddData); }

 private:
  ReasonAddData reasonAddData = field("reasonAddData", ReasonAddData::None);
};

}  // namespace play
