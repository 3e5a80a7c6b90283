#pragma once
#include <functional>
#include <vector>

#include "core/prizes/PrizeNames.h"
#include "engine/base/Param.h"
#include "engine/scene/Component.h"
#include "models/balance/MetaMoneyBalanceData.h"

namespace play {

// The base of templates for one reason of a gain. The effect uses the one whose reason fits.
class FlyerMetaMoneyWithReasonPrefab : public Component {
 public:
  ReasonAddData ReasonAdd() const { return reasonAddData; }
  virtual void Set(const std::vector<ExchangeRate>& exchangeRates, std::function<void()> callBack,
                   const Param& extraData) {}
  virtual void Init() {}
  virtual void SetActive(bool active) {}

  Event<ReasonAddData> AnimationEnded;

 protected:
  void OnEndAnimationInvoke() { AnimationEnded.Raise(reasonAddData); }

 private:
  ReasonAddData reasonAddData = field("reasonAddData", ReasonAddData::None);
};

}  // namespace play
