#include "games/korvathel/Effects.h"

#include "engine/motion/Tween.h"
#include "engine/ui/UIExtensions.h"
#include "slots/kit/round/LineSlotView.h"

namespace games::korvathel {
namespace {

const Component::Known<KorvathelLampFire> lamp;
const Component::Known<KorvathelWinFrameOverlay> line;

// Returns the parts of the way, from 0 to 1, at which it enters and leaves the area. If it misses the area, the first
// one is greater than the second.
std::pair<float, float> Through(Area area, Vec2 from, Vec2 to) {
  float in = 0, out = 1;
  const auto cut = [&](float start, float way, float low, float high) {
    if (way == 0) {
      if (start < low || start > high) in = 2;
      return;
    }
    const float one = (low - start) / way, other = (high - start) / way;
    in = std::max(in, std::min(one, other));
    out = std::min(out, std::max(one, other));
  };
  cut(from.x, to.x - from.x, area.min.x, area.Max().x);
  cut(from.y, to.y - from.y, area.min.y, area.Max().y);
  return {in, out};
}

}  // namespace

void KorvathelLampFire::Activate() {
  KillTweens(canvasGroup);
  canvasGroup->SetAlpha(1);
  particles->Play();
}

void KorvathelLampFire::Deactivate() {
  if (canvasGroup->GetAlpha() < 1 || !particles->IsPlaying()) return;
  FadeTo(canvasGroup, 0, fadeOutTime).OnComplete([this] { particles->Stop(); });
}

std::vector<Area> KorvathelWinFrameOverlay::Frames() const {
  std::vector<Area> frames;
  for (const Object* frame : NeedInParents<LineSlotView>()->Host()->NeedChild("Reels/Frames")->Children()) {
    if (frame->Need<CanvasGroup>()->GetAlpha() <= 0) continue;
    const Area own = AreaIn(*Host(), *frame);
    frames.push_back({own.min - Vec2{holePadding, holePadding}, own.size + Vec2{2 * holePadding, 2 * holePadding}});
  }
  return frames;
}

std::vector<std::vector<Vec2>> KorvathelWinFrameOverlay::Outside(const std::vector<Vec2>& line,
                                                                 const std::vector<Area>& holes) {
  std::vector<std::vector<Vec2>> pieces;
  bool goesOn = false;
  for (size_t i = 1; i < line.size(); ++i) {
    const Vec2 from = line[i - 1], way = line[i] - from;
    std::vector<std::pair<float, float>> inside;
    for (const Area& hole : holes)
      if (auto part = Through(hole, from, line[i]); part.first < part.second) inside.push_back(part);
    std::ranges::sort(inside);
    inside.emplace_back(1, 1);
    float at = 0;
    for (auto [in, out] : inside) {
      if (in > at || (in == 1 && at < 1)) {
        if (!goesOn || at > 0) pieces.push_back({from + way * at});
        pieces.back().push_back(from + way * in);
        goesOn = in == 1;
      }
      at = std::max(at, out);
    }
    if (inside.size() > 1 && inside[inside.size() - 2].second >= 1) goesOn = false;
  }
  return pieces;
}

void KorvathelWinFrameOverlay::Paint(Painter& painter, Area) {
  for (const std::vector<Vec2>& piece : Outside(Points(), Frames())) {
    std::vector<LinePoint> drawn;
    for (Vec2 at : piece) drawn.push_back({at, Color{}});
    LineStyle style;
    style.width = width;
    painter.DrawLine(drawn, style);
  }
}

}  // namespace games::korvathel
