/*
 * Sizes, draws and hit-tests the canvases registered with Add. Sheets turns them into a list
 * sorted back to front, each entry with the alpha and touch that its ancestors leave it; Draw
 * walks that list forwards, At backwards. Both walks, Drawing::Branch and Find, read an object's
 * components through Parts and turn back at a nested canvas that is disabled or has an order of
 * its own. Draw also notes which graphics it met, so that At can hold back those the player hasn't
 * seen yet.
 */
#include "engine/ui/Stage.h"

#include "engine/device/Display.h"
#include "engine/draw/Target.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"

namespace engine {
namespace {

// What an object brings to its branch of the tree.
struct Parts {
  Canvas* canvas = nullptr;
  CanvasGroup* group = nullptr;
  Mask* mask = nullptr;
  std::array<Graphic*, 4> graphics{};
  int count = 0;
  bool touch = true;

  explicit Parts(const Object& object) {
    for (size_t i = 0; Component* component = object.ComponentAt(i); ++i) {
      Visual* visual = component->AsVisual();
      if (!visual) continue;
      bool on = visual->IsEnabled();
      switch (visual->GetRole()) {
        case Visual::Role::Canvas:
          // Noted even when it is disabled, because Belongs and Sheets have to see that it is off.
          canvas = static_cast<Canvas*>(visual);
          break;
        case Visual::Role::Raycaster:
          touch &= on;
          break;
        case Visual::Role::Group:
          if (on) group = static_cast<CanvasGroup*>(visual);
          break;
        case Visual::Role::Mask:
          if (on) mask = static_cast<Mask*>(visual);
          break;
        case Visual::Role::Graphic:
          // There is room for four: a further enabled graphic on the same object is neither drawn
          // nor hit.
          if (on && count < 4) graphics[count++] = static_cast<Graphic*>(visual);
          break;
      }
    }
  }
  // Whether this branch belongs to the sheet that is being walked.
  bool Belongs(const Canvas* sheet) const {
    // A nested canvas with its own order gets its own sheet and would be drawn twice if it were
    // walked here too. The sheet's own canvas passes whatever its state.
    return !canvas || canvas == sheet || (canvas->IsEnabled() && !canvas->OverridesOrder());
  }
};

// Walks one sheet depth first, so children are painted over their parent and later siblings over
// earlier ones. The sheet must not be null, since isHidden asks its host.
class Drawing {
 public:
  Drawing(Painter& painter, const Canvas* sheet, float scale, std::vector<Handle>* met = nullptr)
      : painter(painter), sheet(sheet), toPixels(Matrix::Scale({scale, scale})), met(met) {}

  void Branch(const Object& object, float alpha) {
    if (!object.IsActive() || (!isHidden && !object.IsShown())) return;
    Parts parts(object);
    if (!parts.Belongs(sheet)) return;
    // Under an alpha of 0.5, a group of 0.8 gives 0.4, or 0.8 if it ignores its parents.
    if (parts.group) alpha = (parts.group->IgnoresParents() ? 1 : alpha) * parts.group->GetAlpha();
    auto* shape = dynamic_cast<PictureMask*>(parts.mask);
    for (int i = 0; i < parts.count; ++i) {
      Graphic& graphic = *parts.graphics[i];
      // Noted even if it isn't painted, as a mask's shape or for its low alpha: it may still take
      // touches, and At looks for it in this list.
      if (met) met->push_back(graphic.GetHandle());
      if (!shape || shape->showPicture || shape->Shape() != &graphic) Show(graphic, object, alpha);
    }
    if (object.ChildCount() == 0) return;
    // Pushed after the object's own graphics, so the mask cuts only the children. PopMask needs
    // the number returned here to undo the right kind.
    int cuts = parts.mask ? PushMask(*parts.mask, object) : 0;
    for (int i = 0; Object* child = object.ChildAt(i); ++i) Branch(*child, alpha);
    PopMask(cuts);
  }

 private:
  void Show(Graphic& graphic, const Object& object, float alpha) {
    Color color = graphic.PaintColor();
    color.a *= alpha;
    if (color.a <= 0.002f) return;
    painter.matrix = toPixels * object.World();
    painter.tint = color;
    painter.effect = graphic.GetEffect();
    if (!graphic.IsMaskable()) painter.PushClip();
    // A graphic that throws is logged and the walk goes on, so the clip pushed before it is still
    // popped.
    try {
      graphic.Paint(painter, object.LocalArea());
    } catch (...) {
      LogCaught("drawing " + object.Path(), std::source_location::current());
    }
    if (!graphic.IsMaskable()) painter.PopClip();
  }

  // Returns what has to be popped: 1 a clip, 2 a mask.
  int PushMask(Mask& mask, const Object& object) {
    painter.matrix = toPixels * object.World();
    if (auto* rect = dynamic_cast<RectMask*>(&mask)) {
      painter.PushClip(rect->Clip());
      return 1;
    }
    auto* picture = static_cast<PictureMask*>(&mask);
    Image* shape = picture->Shape();
    if (!shape) return 0;
    Area area = shape->PictureArea(object.LocalArea());
    PicturePtr cut = picture->Cut(painter, area, toPixels.a);
    // Without a cut picture the whole rectangle clips instead, and has to be popped as a clip.
    if (!cut) {
      painter.PushClip(area);
      return 1;
    }
    painter.PushMask(cut, area, picture->inverted);
    return 2;
  }
  void PopMask(int cuts) {
    if (cuts == 1) painter.PopClip();
    if (cuts == 2) painter.PopMask();
  }

  Painter& painter;
  const Canvas* sheet;
  Matrix toPixels;
  // Must stay declared below sheet, since members are initialized in the order of their
  // declaration.
  const bool isHidden = !sheet->Host()->IsShown();  // drawn all the same, for later
  std::vector<Handle>* met;
};

// Walks a sheet from front to back until something takes the touch.
Graphic* Find(const Object& object, const Canvas* sheet, Vec2 place, bool touch, bool cut) {
  // In one scaled to nothing every place would lie.
  if (!object.IsActive() || object.World().Determinant() == 0) return nullptr;
  Parts parts(object);
  if (!parts.Belongs(sheet) || !parts.touch) return nullptr;
  // A group that ignores its parents lifts their refusal for its branch, but its own
  // BlocksRaycasts still counts.
  if (parts.group) touch = (parts.group->IgnoresParents() || touch) && parts.group->BlocksRaycasts();
  Vec2 local = object.ToLocal(place);
  // The object's own graphics are judged by cut and its children by cutBelow, because a mask
  // doesn't cut the object it sits on.
  bool cutBelow = cut;
  if (auto* rect = dynamic_cast<RectMask*>(parts.mask)) cutBelow |= !rect->Clip().Contains(local);
  else if (auto* picture = dynamic_cast<PictureMask*>(parts.mask); picture && picture->Shape())
    cutBelow |= !object.LocalArea().Contains(local);
  // The reverse of the painting order: the last child first, the object's own graphics at the end.
  for (int i = object.ChildCount() - 1; i >= 0; --i)
    if (Graphic* found = Find(*object.ChildAt(i), sheet, place, touch, cutBelow)) return found;
  // Checked only after the children, as a group among them may ignore this refusal.
  if (!touch) return nullptr;
  for (int i = parts.count - 1; i >= 0; --i) {
    Graphic* graphic = parts.graphics[i];
    if (graphic->TakesTouch() && (!cut || !graphic->IsMaskable()) && object.LocalArea().Contains(local) &&
        graphic->Covers(local))
      return graphic;
  }
  return nullptr;
}

// Compares the sibling indices on the way down from the root: {0, 2} comes before {0, 2, 1} and
// before {1}, so a parent precedes its descendants.
bool ComesBefore(const Object* a, const Object* b) {  // in the tree
  std::vector<int> ways[2];
  for (int i = 0; i < 2; ++i)
    for (const Object* at = i ? b : a; at->Parent(); at = at->Parent())
      ways[i].insert(ways[i].begin(), at->SiblingIndex());
  return ways[0] < ways[1];
}

// Pixels of a canvas unit on a screen of this size.
float ScaleOf(const Canvas* canvas, Vec2 pixels) {
  auto* scaler = canvas ? canvas->Get<CanvasScaler>() : nullptr;
  Vec2 reference = scaler ? scaler->GetReferenceResolution() : Vec2{1280, 720};
  // The reference is turned to suit the screen: for 1080 by 2400, 1280 by 720 becomes 720 by 1280,
  // and the smaller of 1.5 and 1.875 lets all of it fit.
  if ((pixels.y > pixels.x) != (reference.y > reference.x)) std::swap(reference.x, reference.y);
  return std::min(pixels.x / reference.x, pixels.y / reference.y);
}

}  // namespace

Stage::Stage() {
  Display::Shared().Changed.Subscribe(this, &Stage::FitCanvases);
  FitCanvases();
}

void Stage::Add(Canvas* canvas) {
  std::erase_if(canvases, [](const auto& one) { return !one; });
  canvases.push_back(canvas);
  if (canvas->IsRoot()) FitCanvases();
}

void Stage::FitCanvases() {
  Vec2 screen = Display::Shared().Size();
  // Places on the screen are counted in the units of the first canvas that has a scaler.
  std::vector<std::pair<Object*, float>> roots;
  std::optional<float> leading;
  for (const auto& one : canvases) {
    Canvas* canvas = one;
    if (!canvas || !canvas->IsRoot()) continue;
    roots.emplace_back(canvas->Host(), ScaleOf(canvas, screen));
    if (canvas->Get<CanvasScaler>() && !leading) leading = roots.back().second;
  }
  scale = leading.value_or(ScaleOf(nullptr, screen));
  Picture::SetPixelsPerUnit(scale);
  // Done in a second pass, since the leading scale may come from a later canvas. If the leader has
  // 2 and another root 3, that root gets a third of the pixels as its area and is scaled by 1.5.
  for (auto& [object, own] : roots) object->SetRootArea(screen / own, Matrix::Scale(Vec2{own, own} / scale));
}

std::vector<Stage::Sheet> Stage::Sheets() const {
  std::vector<Sheet> sheets;
  for (const auto& one : canvases) {
    Canvas* canvas = one;
    if (!canvas || !canvas->IsActive()) continue;
    bool root = canvas->IsRoot();
    if (!root && !canvas->OverridesOrder()) continue;
    // Compared from left to right. A root has 0 as its second number, so a nested canvas with a
    // negative order goes behind its screen canvas; the largest int puts it in front when the
    // first two are equal.
    Sheet sheet{canvas,
                {canvas->GetOrder(), root ? 0 : canvas->GetOrder(),
                 root ? static_cast<int>(sheets.size()) : std::numeric_limits<int>::max()}};
    bool shown = true, free = false;
    for (const Object* above = canvas->Host()->Parent(); above && !root; above = above->Parent()) {
      Parts parts(*above);
      if (parts.canvas) {
        shown &= parts.canvas->IsEnabled();
        sheet.order[0] = parts.canvas->GetOrder();  // ends with the outermost
      }
      sheet.touch &= parts.touch;
      // Beyond a group that ignores its parents, further groups no longer count, but canvases and
      // raycasters do.
      if (!parts.group || free) continue;
      sheet.alpha *= parts.group->GetAlpha();
      sheet.touch &= parts.group->BlocksRaycasts();
      free = parts.group->IgnoresParents();
    }
    if (shown) sheets.push_back(sheet);
  }
  // Only nested sheets can have equal orders, as the roots differ in the third number; the tree
  // decides between them.
  std::sort(sheets.begin(), sheets.end(), [](const Sheet& a, const Sheet& b) {
    return a.order != b.order ? a.order < b.order : &a != &b && ComesBefore(a.canvas->Host(), b.canvas->Host());
  });
  return sheets;
}

void Stage::Draw(Painter& painter) {
  // Taken before the walk, so a change made while drawing still shows in HasChanged.
  drawn = Object::changes;
  std::vector<Handle> met;
  met.reserve(shown.size() + 64);
  for (const Sheet& sheet : Sheets())
    Drawing(painter, sheet.canvas, scale, &met).Branch(*sheet.canvas->Host(), sheet.alpha);
  const bool wasBehind = std::exchange(isBehind, !painter.IsComplete());
  if (isBehind && !wasBehind) behindFrom = Time().real;
  if (wasBehind) behindTo = Time().real;
  // An incomplete drawing leaves the older list in place for At.
  if (!isBehind) shown = std::move(met);
  painter.matrix = {};
  painter.tint = {};
  painter.effect = {};
  // One less than the count keeps HasChanged true, which asks for another drawing.
  if (!painter.IsSettled()) drawn--;
}

double Stage::FirstSeen(double since) const {
  constexpr double frame = 0.1;  // the longest: what came after a drawing is met by the next one
  // If drawing was behind from 10 to 12, what came at 9.8 was seen at 9.8, what came at 9.95 or 11
  // at 12, and what came at 12.5 at 12.5.
  if (since < behindFrom - frame || (!isBehind && since > behindTo)) return since;
  return isBehind ? Time().real : behindTo;
}

bool Stage::Preload(const Canvas* canvas) {
  if (!drawn || !canvas) return true;
  if (!preloader) preloader = std::make_unique<Painter>();
  preloader->readsBeside = true;
  preloader->Preload(Display::Shared().Size());
  // No list is passed on, so what is walked here doesn't count as shown to the player.
  Drawing(*preloader, canvas, scale).Branch(*canvas->Host(), 1);
  preloader->End();
  return preloader->IsComplete();
}

Bitmap Stage::Capture(Canvas* canvas, Vec2 pixels) {
  Object* object = canvas->Host();
  float own = ScaleOf(canvas, pixels);
  bool before = canvas->IsEnabled();
  // Sheets takes only active canvases. The old state and the screen's sizes are put back after the
  // drawing.
  canvas->SetEnabled(true);
  object->SetRootArea(pixels / own);
  layout::Refresh(object);
  Target target(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
  Painter painter;
  painter.Begin(target);
  for (const Sheet& sheet : Sheets())
    if (sheet.canvas->Host()->IsBelow(object))
      Drawing(painter, sheet.canvas, own).Branch(*sheet.canvas->Host(), sheet.alpha);
  painter.End();
  canvas->SetEnabled(before);
  FitCanvases();
  return target.Read();
}

// While drawing is behind, a hit that isn't in shown gives null rather than what lies beneath, so
// the touch doesn't fall through to it.
Graphic* Stage::At(Vec2 place) const {
  auto sheets = Sheets();
  for (auto sheet = sheets.rbegin(); sheet != sheets.rend(); ++sheet)
    if (Graphic* found = Find(*sheet->canvas->Host(), sheet->canvas, place, sheet->touch, false))
      return isBehind && std::ranges::find(shown, found->GetHandle()) == shown.end() ? nullptr : found;
  return nullptr;
}

}  // namespace engine
