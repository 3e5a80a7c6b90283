#pragma once
#include <functional>
#include <string>

#include "core/prizes/PrizeNames.h"
#include "engine/ui/Particles.h"
#include "features/promo/prizes/PromoItemPrizeLevel.h"
#include "shell/widgets/FlyToTarget.h"

namespace features::promo {

// A prize has landed where its kind is counted.
struct PromoPrizeIncreasedEvent {
  BonusBalanceType Prize = BonusBalanceType::None;
  int Count = 0;
};

// The layer on which campaigns hand out their prizes: one after the other flies from its picture to the counter of its
// kind. Data: "wheels", "boxes", "crystals" (where in the scene), "burst" (sparks where one lands), and those of
// FlyToTarget.
class PrizeFlights : public FlyToTarget {
 public:
  static PrizeFlights* Find() { return World::Current().Find<PrizeFlights>(); }
  // `done` comes when all have landed. With a `target` they only change their place, and nothing counts them.
  void FlyPrizes(PromoItemPrizeLevel& from, Object* target, std::function<void()> done);

 private:
  void FlyAll(const PromoItemPrizeLevel& from, Object* target, const std::function<void()>& done);
  void Burst(const Object* place);
  Object* CounterOf(BonusBalanceType prize) const;
  Ref<Object> wheels = field("wheels"), boxes = field("boxes");
  std::string crystals = field("crystals");
  Ref<Particles> burst = field("burst");
};

}  // namespace features::promo
