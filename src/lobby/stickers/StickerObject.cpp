/*
 * Runs a sticker's two motions, frame by frame: the emblem's animation and the strip that slides
 * in and out. OnFrame drives both, and only while the emblem is active in the tree. The emblem
 * waits for a turn that all stickers share, whereas the strip follows the tile's own movement
 * across the screen. LoadIcon supplies the resting picture and the frames that Animate switches
 * between.
 */
#include "lobby/stickers/StickerObject.h"

#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/Display.h"
#include "engine/ui/Stage.h"
#include "engine/ui/UIExtensions.h"

namespace lobby {
namespace {

const Component::Known<StickerObject> known;

constexpr double frameRate = 10, pause = 0.9, restTime = 0.3, restBetween = 4;
constexpr float zoneStart = 0.8f, zoneEnd = 0.95f;  // of the screen's width
constexpr float slideTime = 0.5f;

}  // namespace

void StickerObject::OnFrame() {
  Object* place = emblem ? emblem->Host() : nullptr;
  if (!place || !place->IsActiveInTree()) return;
  bool isSeen = IsFullyVisible(place) && IsShown(place);
  Animate(isSeen);
  if (isSeen) CheckCenter(place->WorldPosition().x);
}

void StickerObject::Animate(bool isSeen) {
  // One value for all stickers: whoever starts pushes the next start 0.9 seconds ahead for
  // everybody.
  static double nextStart = 0;
  double now = Time().real;
  // Leaving the view cancels the rest, so a sticker that returns may play as soon as a turn is
  // free.
  if (!isSeen) restsUntil = 0;
  if (isSeen && !activeSince && now >= restsUntil && active && active->IsReady() &&
      (now >= nextStart || now < nextStart - 60)) {
    activeSince = now;
    nextStart = now + pause;
  }
  if (!activeSince) return;
  // At ten frames a second, 0.25 seconds after the start gives frame 2.
  int frame = static_cast<int>((now - *activeSince) * frameRate);
  bool isOver = !isSeen || frame >= active->FrameCount();
  if (isOver) {
    activeSince.reset();
    if (isSeen) restsUntil = now + restBetween;  // meanwhile the others have their turns
  }
  PicturePtr picture = isOver ? idle : active->Frame(frame);
  if (picture != emblem->GetPicture()) emblem->SetPicture(picture);
}

void StickerObject::CheckCenter(float x) {
  if (std::abs(x - lastX) > 0.5f) movedAt = Time().real;
  lastX = x;
  float part = x / Stage::Current().ToPlace(Display::Shared().Size()).x;
  // On a screen 1000 wide the strip hides between 800 and 950, and only until the tile has rested
  // for 0.3 seconds.
  Slide(part > zoneStart && part < zoneEnd && Time().real - movedAt < restTime);
}

void StickerObject::Slide(bool out) {
  if (!strip || isOut == out) return;
  isOut = out;
  // Home is read only when no slide is running; halfway through one, the position would be wrong
  // as a home.
  if (!slide.IsAlive() && out) stripHome = strip->Rect().position.x;
  slide.Kill();
  slide = MoveXTo(strip, stripHome + (out ? strip->Size().x : 0), slideTime).SetEase(Ease::OutQuad);
}

void StickerObject::SetText(const std::string& textRu, const std::string& textEng) {
  bool russian = Localization::Instance().LanguageCode() == "ru" || textEng.empty();
  std::string words = Trim(russian ? textRu : textEng);
  // Breaks at the first space only: "New big game" becomes "New" above "big game".
  if (size_t first = words.find(' '); first != words.npos)
    words = words.substr(0, first) + "\n" + Trim(words.substr(first));
  if (description) description->SetText(words);
}

void StickerObject::LoadIcon(TypeIconStickers icon) {
  if (!emblem) return;
  emblem->Host()->SetActive(icon != TypeIconStickers::None);
  if (icon == TypeIconStickers::None) return;
  // Stops a running animation, since its frame count belongs to the old sheet.
  activeSince.reset();
  idle = Picture::Find("stickers/" + NameOf(icon));
  active = Picture::Find("stickers/" + NameOf(icon) + "Plays");
  emblem->SetPicture(idle);
}

void StickerObject::SetBackground(const std::string& sprite) {
  if (background) background->SetPictureName(sprite);
}

std::string CustomStickerTypeGeneralConfig::GetSpriteCustomType(ColorCustomSticker color) const {
  auto found = std::ranges::find(customStickerTypes, color, &CustomStickerTypeConfig::Type);
  if (found != customStickerTypes.end()) return found->Sprite;
  MQLogger::Log("Can't find Sprite by type " + NameOf(color));
  return customStickerTypes.empty() ? "" : customStickerTypes.front().Sprite;
}

}  // namespace lobby
