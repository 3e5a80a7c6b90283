#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Param.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "slots/config/SlotGameConfig.h"

namespace slots {

// A cell that shows one symbol, on a reel or as a twin above the shadow. Derived classes animate the symbol when it
// wins.
class SymbolContainer : public Component {
 public:
  static Event<>& OnNullAnimConfigCaught();  // raised when a symbol should be animated, but its game has no animations
  void OnCreate() override;

  // Sets the symbol. nullptr clears the data, but the pictures stay.
  virtual void UpdateData(const SlotIconWithMeta* data);

  const std::optional<SlotIconWithMeta>& SymbolIconWithMeta() const { return symbolIconWithMeta; }
  const SlotIcon* Symbol() const { return symbolIconWithMeta ? symbolIconWithMeta->SlotIcon : nullptr; }
  int SymbolId() const { return Symbol() ? Symbol()->Id : -1; }
  int SymbolIndex() const { return symbolIndex; }  // its row while it shows a final symbol, else -1
  void SetSymbolIndex(int row) { symbolIndex = row; }

  Ref<SymbolContainer> Parent;  // the element it belongs to, for games that build cells out of cells

  virtual void ShowAnticipationAnimation() = 0;
  virtual void ShowWinAnimation(SlotWinLineAnimationType animationType) = 0;
  // The type of `param` matters: an int isn't read as a bool.
  virtual void ShowSpecialAnimation(const Param& param) = 0;
  virtual void StopSpecialAnimation(const Param& param) = 0;
  virtual void PlayBurst() {}  // particles when the symbol lands
  virtual void StopAnimation();
  virtual void ApplyVisualEffect(bool isOn) {}

  virtual void SetCellSize(float size);  // the height of its cell
  virtual void SetCellSize(Vec2 size) { Host()->SetSize(size); }
  virtual void ShowBlur(float radius);                    // blurs the symbol vertically; 0: sharp
  void FadeInThroughShadow(SymbolContainer* twinSymbol);  // fades in, and hides the twin

  CanvasGroup* Group() const { return canvasGroup; }
  Image* Icon() const { return icon; }
  void SetVisible(bool on);
  SlotGameConfig* GameConfig() const { return gameConfig.get(); }
  const SlotAnimationConfig* Config() const;  // the game's animations; they arrive after the game was opened
  static bool UseFullAnimations();            // the player's choice

 protected:
  Image* BlurredIcon() const { return blurredIcon; }
  struct Place {
    Vec2 middle;    // the middle of the picture, in parts of the cell
    int cells = 1;  // how many cells the symbol covers
  };
  virtual Place PicturePlace(const SlotIconWithMeta& data) const;
  std::vector<Ref<Object>> rectTransformsFromUpdateAnchors;  // all that stands where the picture stands, as large as it
  void PlacePictures(Vec2 anchor);

  Asset<SlotGameConfig> gameConfig = field("gameConfig");
  Ref<Image> icon = field("icon");
  float fadeInTime = field("fadeInTime", 0.3f);
  std::string animConfigName = field("animConfigName");
  Ref<Image> blurredIcon = field("blurredIcon");

 private:
  void Show(Image* image, const std::string& picture);
  void FitPictures(int cells);

  Ref<CanvasGroup> canvasGroup;
  Vec2 pictureSize;      // in one cell
  float cellHeight = 0;  // the height for which it was built
  int symbolIndex = -1;
  std::optional<SlotIconWithMeta> symbolIconWithMeta;
};

}  // namespace slots
