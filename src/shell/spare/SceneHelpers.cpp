/*
 * Gives scenes a mask with a hole, drifting fog and a few small text and list effects.
 * MaskBacklight lays its hole and button over a target, hands that target on to the arrow and
 * passes the button's clicks on as its own event. FogDiffusion notes where its clouds stand when
 * created, moves and fades them by tweens, and can put them back. The components further down need
 * no calls from others: they work at the start or on every frame.
 */
#include "shell/spare/SceneHelpers.h"

#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIExtensions.h"

namespace shell {

// ---- a mask with one hole

void MaskBacklight::OnCreate() {
  button->Clicked.Subscribe(this, [this] { ButtonClicked.Raise(); });
  SetHoleRect(target);
}

// Can be called again for each new target. Without one, hole and button shrink to nothing and the
// button is disabled, while the arrow and the hole's picture stay as they were. An empty
// holeSprite keeps the present picture.
void MaskBacklight::SetHoleRect(const Object* target, std::string_view holeSprite) {
  for (Object* one : {backgroundHole.Get(), button->Host()}) {
    one->SetSize(target ? target->Size() : Vec2{});
    if (target) one->SetWorldPosition(target->WorldCenter());
  }
  button->SetEnabled(target != nullptr);
  if (!target) return;
  if (backgroundImagedHole && !holeSprite.empty()) backgroundImagedHole->SetPictureName(holeSprite);
  if (arrow) arrow->SetTarget(target);
}

void MaskBacklightArrow::SetTarget(const Object* target) {
  // Shares of the target's size, in the order of PositionSide's numbers, which serve as the index;
  // a new side needs its entry here. For a target of 200 by 100, Right gives 100 along x from the
  // centre.
  constexpr Vec2 ways[] = {{0.5f, 0}, {-0.5f, 0}, {0, 0.5f}, {0, -0.5f}, {0, 0}};
  Vec2 way = ways[static_cast<size_t>(positionSide)], size = target->Size();
  // An arrow that is inactive now is not placed later by itself; it needs another SetTarget.
  if (IsActive()) Host()->SetWorldPosition(target->WorldCenter() + Vec2{way.x * size.x, way.y * size.y});
}

// ---- fog

void FogDiffusion::OnCreate() {
  // Must come before the clouds first move, as SetDefault returns them to these places.
  for (Item& item : items) item.startPosition = item.icon->Host()->LocalPosition();
}

void FogDiffusion::OnStart() {
  // With a duration of 0 the fog waits for a call of PlayAnimation.
  if (duration > 0) PlayAnimation(duration);
}

void FogDiffusion::PlayAnimation(float seconds) {
  for (const Item& item : items) {
    MoveLocalTo(item.icon->Host(), item.aimEndPosition->LocalPosition(), seconds);
    // The clouds stay faintly visible at the end; hiding them altogether is left to SetActiveFog.
    FadeTo(item.icon.Get(), 0.3f, seconds);
  }
}

// Leaves the fog hidden. PlayAnimation does not touch the group's alpha, so call
// SetActiveFog(true) to see the fog again.
void FogDiffusion::SetDefault() {
  for (const Item& item : items) {
    // The fade belongs to the image and the move to its object, so both are stopped; a running
    // tween would overwrite the values set below.
    KillTweens(item.icon.Get());
    KillTweens(item.icon->Host());
    item.icon->SetColor({});
    item.icon->Host()->SetLocalPosition(item.startPosition);
  }
  SetActiveFog(false);
}

void FogDiffusion::SetActiveFog(bool on) { canvasGroup->SetAlpha(on ? 1 : 0); }

namespace {

// Repeats another text.
struct TextMirror : Component {
  Ref<Text> source = field("source"), target = field("target");
  void OnFrame() override {
    if (source && target) target->SetText(source->GetText());
  }
};

// Puts a value into a term. "localizationKey": without one, into what the text says already.
struct CustomTextFormattedForTextField : Component {
  std::string text = field("text"), localizationKey = field("localizationKey");
  void OnStart() override {
    // Done once: without a key the label's own text is the pattern, and the result replaces it.
    if (auto* label = Get<Text>())
      label->SetText(Format(localizationKey.empty() ? label->GetText() : Term(localizationKey), text));
  }
};

// What lies in the middle of a list is larger.
struct CenterScaleEffect : Component {
  Ref<ScrollView> scrollRect = field("scrollRect");
  float maxScale = field("maxScale", 1.5f), minScale = field("minScale", 1.0f),
        distance = field("scalingDistance", 200.0f);
  void OnFrame() override {
    const Object* view = scrollRect->Viewport();
    // Ends at the first index for which ChildAt gives no object.
    for (int i = 0; Object* item = scrollRect->Content()->ChildAt(i); ++i) {
      // Measured in the viewport's own space and along x alone, so this suits lists that scroll
      // sideways.
      float away = std::abs(view->ToLocal(item->WorldPosition()).x - view->LocalArea().Center().x);
      // With the defaults, an item in the centre has scale 1.5, one 100 away 1.25, and from 200 on
      // it stays at 1. The distance divides, so it must not be 0.
      item->SetScale(Lerp(maxScale, minScale, Clamp01(away / distance)));
    }
  }
};

const Component::Known<MaskBacklight> mask;
const Component::Known<MaskBacklightArrow> arrow;
const Component::Known<FogDiffusion> fog;
const Component::Known<TextMirror> mirror;
const Component::Known<CustomTextFormattedForTextField> formatted;
const Component::Known<CenterScaleEffect> centre;

}  // namespace
}  // namespace shell
