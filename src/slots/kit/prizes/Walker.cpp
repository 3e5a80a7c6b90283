#include "slots/kit/prizes/Walker.h"

#include "engine/motion/Tween.h"

namespace slots {
namespace {
const Component::Known<Walker> known;
}

void Walker::SetPlaces(std::vector<Vec2> positions) {
  places = std::move(positions);
  if (!isWalking) PutOn(at);
}

void Walker::PutOn(int place) {
  StopRoutines();
  KillTweens(this);
  isWalking = false;
  if (places.empty()) return;
  at = std::clamp(place, 0, Count() - 1);
  Host()->SetPosition(places[at]);
}

int Walker::StepsTo(int place) const { return places.empty() ? 0 : (place - at + Count() - 1) % Count() + 1; }

float Walker::Of(const std::vector<float>& all, int steps, float usual) const {
  return all.empty() ? usual : all[std::min(static_cast<size_t>(std::max(0, steps - 1) / 5), all.size() - 1)];
}

Routine Walker::CoWalk(int steps, Step leaves, Step lands) {
  float time = Of(times, steps, 0.3f), pause = Of(pauses, steps, 0.1f);
  isWalking = !places.empty();
  while (isWalking && steps-- > 0) {
    Vec2 from = places[at];
    at = (at + 1) % Count();
    Vec2 to = places[at];
    if (leaves) leaves(steps);
    if (body) PunchScale(body, squash, time, 1);
    co_await TweenValue(this, 0, 1, time, [=, this](float part) {
      Host()->SetPosition(from + (to - from) * part + Vec2{0, 4 * hop * part * (1 - part)});
    });
    if (lands) lands(steps);
    co_await Seconds(pause);
  }
  isWalking = false;
}

}  // namespace slots
