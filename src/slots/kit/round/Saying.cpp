#include "slots/kit/round/Saying.h"

#include "engine/base/Text.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Text.h"
#include "slots/kit/round/FreePlace.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {

const Component::Known<Saying> known;

constexpr float widths[] = {580, 460, 380, 310, 250, 210, 180, 160};
constexpr float smallest = 24, step = 2;  // letters
constexpr Vec2 distance{12, 12};  // from whatever stands there, on both sides together

}  // namespace

void Saying::Say(const std::string& term, std::vector<FormatValue> values) {
  auto* text = GetBelow<Text>();
  if (!term.empty()) text->SetTerm(term);
  if (!term.empty() || !values.empty()) text->SetParameters(std::move(values));
  if (auto* view = GetInParents<SlotView>())
    for (Saying* other : view->GetAllBelow<Saying>())
      if (other != this && other->findsPlace) other->Hide();
  if (findsPlace) FindPlace();
  Get<TweenAnimation>()->Play("show");
}

bool Saying::Teach(const std::string& term, std::vector<FormatValue> values) {
  if (taught[term]++ >= lessons) return false;
  Say(term, std::move(values));
  return true;
}

// As broad and in letters as large as there is room for; if there is none, where it covers least.
void Saying::FindPlace() {
  auto* text = GetBelow<Text>();
  TextSettings letters = text->Settings();
  if (largest == 0) largest = std::exchange(letters.maxSize, 0.0f);
  const FreePlace room(Host());
  const Vec2 margins = Host()->Size() - text->Host()->Size();
  auto fits = [&](float width) {
    return std::ranges::all_of(Split(text->GetText(), " "), [&](const std::string& word) {
      return TextLayout::Measure(word, letters).x <= width;
    });
  };
  FreePlace::Found best{{}, std::numeric_limits<int>::max()};
  for (float width : widths)
    for (letters.size = largest; letters.size >= smallest && best.covers > 0; letters.size -= step) {
      if (!fits(width)) continue;
      Vec2 size = TextLayout::Measure(text->GetText(), letters, width) + margins;
      FreePlace::Found found = room.Find(size + distance);
      if (found.covers >= best.covers) continue;
      best = found;
      text->SetSettings(letters);
      Host()->SetSize(size);
    }
  Host()->SetWorldPosition(best.middle);
}

void Saying::Hide() {
  Get<TweenAnimation>()->StopAll();
  Get<TweenAnimation>()->Rewind("show");
}

void Saying::Forget() {
  Hide();
  taught.clear();
}

}  // namespace slots
