#include "features/promo/prizes/PrizeFlights.h"

#include "core/ControllersManager.h"
#include "core/EventBusController.h"
#include "services/audio/AudioManager.h"

namespace features::promo {
namespace {
const Component::Known<PrizeFlights> known;
constexpr float pauseBetween = 0.4f;  // two prizes
constexpr int mostPieces = 5;         // of one
constexpr float openTime = 0.4f;      // of a box
}  // namespace

Object* PrizeFlights::CounterOf(BonusBalanceType prize) const {
  switch (prize) {
    case BonusBalanceType::CRYSTAL:
      return World::Current().At(crystals);
    case BonusBalanceType::MYSTERY_BOX:
    case BonusBalanceType::SUPER_MYSTERY_BOX:
      return boxes;
    default:
      return wheels;
  }
}

void PrizeFlights::FlyPrizes(PromoItemPrizeLevel& from, Object* target, std::function<void()> done) {
  if (from.Prizes().empty()) return done();
  if (!from.Open()) return FlyAll(from, target, done);
  CallLater(this, openTime, [this, box = Ref(&from), place = Ref(target), done] {
    if (!box) return done();
    FlyAll(*box, place, [box, done] {
      if (box) box->Close();
      done();
    });
  });
}

void PrizeFlights::Burst(const Object* place) {
  if (!burst || !place) return;
  burst->Host()->SetWorldPosition(place->WorldCenter());
  burst->Play();
}

void PrizeFlights::FlyAll(const PromoItemPrizeLevel& from, Object* target, const std::function<void()>& done) {
  const auto& prizes = from.Prizes();
  for (size_t i = 0; i < prizes.size(); ++i) {
    Object* place = target ? target : CounterOf(prizes[i].PrizeType);
    auto landed = [this, prize = prizes[i], counts = !target, place = Ref(place),
                   done = i + 1 == prizes.size() ? done : nullptr] {
      PlaySound("Campaign_bonus_fly");
      Burst(place);
      if (counts) EventBusController::Publish(PromoPrizeIncreasedEvent{prize.PrizeType, prize.Count});
      if (done) done();
    };
    const PromoItemPrize* item = from.ItemOf(i);
    Fly({.from = item->Host()->WorldCenter(),
         .to = place,
         .picture = item->Picture(),
         .count = std::min(prizes[i].Count, mostPieces),
         .delay = pauseBetween * static_cast<float>(i),
         .size = 56,
         .done = landed});
  }
}

}  // namespace features::promo
