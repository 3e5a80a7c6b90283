#include "slots/symbols/SymbolContainer.h"

#include "engine/device/Display.h"
#include "engine/files/Preferences.h"
#include "engine/motion/Tween.h"
#include "shell/settings/FullAnimationNode.h"
#include "slots/symbols/FullAnimations.h"

namespace slots {

constexpr float widest = 0.94f;  // the part of a cell's width that a picture may cover

// Some symbols of a game reach over the edges of their cells: "larger" in its "grid" (ReelGrid).
static float SizeOf(const SlotIcon* symbol, const SlotGameConfig* game) {
  if (!symbol || !game) return 1;
  const Json& larger = game->grid["larger"];
  const Json::Array& ids = larger["symbols"].Items();
  return std::ranges::any_of(ids, [&](const Json& id) { return id.Int() == symbol->Id; })
             ? static_cast<float>(larger["times"].Double(1))
             : 1;
}

Event<>& SymbolContainer::OnNullAnimConfigCaught() {
  static auto& caught = *new Event<>;
  return caught;
}

void SymbolContainer::OnCreate() {
  canvasGroup = Get<CanvasGroup>();
  if (!canvasGroup) canvasGroup = Host()->Add<CanvasGroup>();
  for (const Ref<Image>& image : {icon, blurredIcon}) {
    if (!image) continue;
    rectTransformsFromUpdateAnchors.push_back(image->Host());
    if (!image->GetPicture()) image->SetEnabled(false);  // it would be a white plate
  }
  if (icon) pictureSize = icon->Host()->Size();
  cellHeight = Host()->Size().y;
}

void SymbolContainer::UpdateData(const SlotIconWithMeta* data) {
  if (!data) return symbolIconWithMeta.reset();
  if (!symbolIconWithMeta || data != &*symbolIconWithMeta) symbolIconWithMeta = *data;
  Place place = PicturePlace(*data);
  if (const slots::SlotIcon* symbol = data->SlotIcon) {
    Show(icon, symbol->Icon);
    Show(blurredIcon, symbol->BlurredIcon);
    FitPictures(place.cells);
  }
  PlacePictures(place.middle);
}

// On a reel that has grown more rows the cells are lower, and so is what they show. Upright they are taller, and
// pictures may be as wide as their cell.
void SymbolContainer::FitPictures(int cells) {
  float height = Host()->Size().y;
  float most = Display::Shared().IsPortrait() && pictureSize.x > 0 ? widest * Host()->Size().x / pictureSize.x : 1;
  Vec2 size = cellHeight > 0 ? pictureSize * std::min(std::max(1.0f, most), height / cellHeight) : pictureSize;
  size = size * SizeOf(Symbol(), gameConfig.get());
  for (Object* picture : rectTransformsFromUpdateAnchors)
    if (picture) picture->SetRectSize({size.x, size.y + static_cast<float>(cells - 1) * height});
}

void SymbolContainer::Show(Image* image, const std::string& picture) {
  if (!image) return;
  image->SetPictureName(picture);
  image->SetEnabled(!picture.empty());
}

// A tall picture stands on the edges between its cells, so that each of them shows its part.
SymbolContainer::Place SymbolContainer::PicturePlace(const SlotIconWithMeta& data) const {
  switch (data.SizeType) {
    case SlotSymbolSizeType::DoubleTop:
      return {{0.5f, 0}, 2};
    case SlotSymbolSizeType::DoubleBottom:
      return {{0.5f, 1}, 2};
    case SlotSymbolSizeType::TripleTop:
      return {{0.5f, -0.5f}, 3};
    case SlotSymbolSizeType::TripleMiddle:
      return {{0.5f, 0.5f}, 3};
    case SlotSymbolSizeType::TripleBottom:
      return {{0.5f, 1.5f}, 3};
    case SlotSymbolSizeType::QuadrupleTop:
      return {{0.5f, -1}, 4};
    case SlotSymbolSizeType::QuadrupleTopMid:
      return {{0.5f, 0}, 4};
    case SlotSymbolSizeType::QuadrupleBottomMid:
      return {{0.5f, 1}, 4};
    case SlotSymbolSizeType::QuadrupleBottom:
      return {{0.5f, 2}, 4};
    default:
      return {{0.5f, 0.5f}, 1};
  }
}

void SymbolContainer::PlacePictures(Vec2 anchor) {
  for (Object* picture : rectTransformsFromUpdateAnchors)
    if (picture) picture->SetAnchors(anchor, anchor);
}

void SymbolContainer::StopAnimation() {
  if (!icon) return;
  icon->Host()->SetScale(1);
  icon->SetEnabled(icon->GetPicture() != nullptr);
}

void SymbolContainer::SetCellSize(float size) {
  Host()->SetSize({Host()->Size().x, size});
  if (Symbol()) FitPictures(PicturePlace(*symbolIconWithMeta).cells);
}

// Blurs the picture of the symbol, unless the game has blurred pictures of its own.
void SymbolContainer::ShowBlur(float radius) {
  if (!icon || blurredIcon) return;
  if (radius > 0) icon->SetEffect(Effect::Blur({0, radius}));
  else if (icon->GetEffect().kind == Effect::Kind::Blur) icon->SetEffect({});
}

void SymbolContainer::SetVisible(bool on) {
  if (!canvasGroup) return;
  KillTweens(canvasGroup);
  canvasGroup->SetAlpha(on ? 1 : 0);
}

void SymbolContainer::FadeInThroughShadow(SymbolContainer* twinSymbol) {
  if (!twinSymbol || !canvasGroup) return;
  if (auto data = twinSymbol->SymbolIconWithMeta()) UpdateData(&*data);
  FadeAnew(canvasGroup, 1, fadeInTime).OnComplete([other = Ref(twinSymbol)] {
    if (other) other->SetVisible(false);
  });
}

const SlotAnimationConfig* SymbolContainer::Config() const {
  return gameConfig ? gameConfig->GetAnimationConfigByNameOrFirst(animConfigName) : nullptr;
}

std::optional<bool>& FullAnimationsOverride() {
  static std::optional<bool> wanted;
  return wanted;
}

bool SymbolContainer::UseFullAnimations() {
  return FullAnimationsOverride().value_or(shell::FullAnimationNode().NeedFullAnimation());
}

}  // namespace slots
