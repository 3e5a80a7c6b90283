#include "app/PhoneSizes.h"

#include "engine/base/Format.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIExtensions.h"

namespace app {
namespace {

constexpr float unitsOfAPoint = 720.0f / 390;  // upright, and lying as well
constexpr float leastLetters = 11, leastTouch = 44;

bool IsSeen(const Object* object) {
  float alpha = 1;
  for (const Object* at = object; at; at = at->Parent())
    if (auto* group = at->Get<CanvasGroup>()) alpha *= group->GetAlpha();
  return object->IsShown() && alpha > 0.05f && IsPartlyVisible(object);
}

}  // namespace

std::vector<std::string> TooSmallOnAPhone() {
  std::multimap<float, std::string> found;
  auto check = [&](const Object* object, float units, float least, const std::string& words) {
    float points = units * object->World().Direction({0, 1}).Length() / unitsOfAPoint;
    if (points < least - 0.05f && IsSeen(object)) found.emplace(points, object->Path() + "  " + words);
  };
  for (const Text* text : World::Current().FindAll<Text>())
    if (!text->GetText().empty()) check(text->Host(), text->SetLayout().FontSize(), leastLetters, text->GetText());
  for (const Selectable* control : World::Current().FindAll<Selectable>()) {
    float height = control->Host()->Size().y;
    for (const Graphic* part : control->Host()->GetAllBelow<Graphic>())
      if (part->TakesTouch()) height = std::max(height, part->Host()->Size().y);
    check(control->Host(), height, leastTouch, "(drawn, to tap)");
  }
  std::vector<std::string> lines;
  for (const auto& [points, line] : found) lines.push_back(Format("{0:0.0} pt  {1}", points, line));
  return lines;
}

}  // namespace app
