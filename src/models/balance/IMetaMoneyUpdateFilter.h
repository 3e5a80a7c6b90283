#pragma once
#include "models/balance/PlayerBalanceData.h"

namespace models {

// Holds sparks back that a slot still shows flying: they are booked as won but not yet shown.
class IMetaMoneyUpdateFilter {
 public:
  virtual ~IMetaMoneyUpdateFilter() = default;
  virtual bool ShouldPreventUpdate() const = 0;
  virtual void AdjustBalanceData(const PlayerBalanceData& currentData, PlayerBalanceData& newData) = 0;
};

}  // namespace models
