#include "lobby/tiles/TilePicture.h"

#include "engine/motion/Tween.h"

namespace lobby {
namespace {
const Component::Known<TilePicture> known;
}

void TilePicture::Paint(Painter& painter, Area area) {
  if (!GetPicture()) return;
  if (shown == GetPicture() && shown->IsReady()) return Image::Paint(painter, area);
  if (!arriving.IsRunning()) arriving = Arrive();
}

Routine TilePicture::Arrive() {
  static uint64_t taken = 0;  // the frame in which one came: each has to reach the graphics side, and that takes time
  do co_await NextFrame();
  while (GetPicture() && (!GetPicture()->IsReady() || taken == Time().frame));
  if (!GetPicture()) co_return;  // it was taken away meanwhile
  taken = Time().frame;
  shown = GetPicture();
  SetAlpha(0.01f);
  FadeTo(this, 1, fadeTime).SetEase(Ease::OutQuad);
  Arrived.Raise();
}

}  // namespace lobby
