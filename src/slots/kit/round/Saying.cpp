#include "slots/kit/round/Saying.h"

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Text.h"

namespace slots {
namespace {
const Component::Known<Saying> known;
}

void Saying::Say() { Get<TweenAnimation>()->Play("show"); }

void Saying::Say(const std::string& term) {
  GetBelow<Text>()->SetTerm(term);
  Say();
}

void Saying::Teach(const std::string& term) {
  if (taught[term]++ >= lessons) return;
  term.empty() ? Say() : Say(term);
}

void Saying::Hide() {
  Get<TweenAnimation>()->StopAll();
  Get<TweenAnimation>()->Rewind("show");
}

}  // namespace slots
