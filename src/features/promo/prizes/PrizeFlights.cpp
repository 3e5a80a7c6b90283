#include "features/promo/prizes/PrizeFlights.h"

#include "core/ControllersManager.h"
#include "core/EventBusController.h"
#include "services/audio/AudioManager.h"

namespace features::promo {
namespace {
const Component::Known<PrizeFlights> known;
constexpr float pauseBetween = 0.4f;  // two prizes
constexpr int mostPieces = 5;         // of one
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

void PrizeFlights::FlyPrizes(const PromoItemPrizeLevel& from, Object* target, std::function<void()> done) {
  const auto& prizes = from.Prizes();
  if (prizes.empty()) return done();
  for (size_t i = 0; i < prizes.size(); ++i) {
    auto landed = [prize = prizes[i], counts = !target, done = i + 1 == prizes.size() ? done : nullptr] {
      PlaySound("Campaign_bonus_fly");
      if (counts) EventBusController::Publish(PromoPrizeIncreasedEvent{prize.PrizeType, prize.Count});
      if (done) done();
    };
    const PromoItemPrize* item = from.Item(i);
    // What a closed box holds flies from its middle.
    Object* place = item->IsActive() ? item->Host() : from.Host();
    Fly({.from = place->WorldCenter(),
         .to = target ? target : CounterOf(prizes[i].PrizeType),
         .picture = item->Picture(),
         .count = std::min(prizes[i].Count, mostPieces),
         .delay = pauseBetween * static_cast<float>(i),
         .size = 56,
         .done = landed});
  }
}

}  // namespace features::promo
