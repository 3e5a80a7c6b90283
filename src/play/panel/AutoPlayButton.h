#pragma once
#include <optional>

#include "engine/ui/Pointer.h"
#include "shell/buttons/BackButtons.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace play {

// One of the numbers of automatic spins that the player may choose.
class AutoPlayButton : public shell::ClickComponent, public IPointerDown, public IPointerUp {
 public:
  void OnCreate() override;
  void OnEnable() override { ApplyTheme(); }
  void OnStart() override;
  void OnPointerDown(PointerEvent&) override { SelColor(); }
  void OnPointerUp(PointerEvent&) override { DeSelColor(); }

  int SpinAmount() const { return spinAmount; }
  void SelColor();    // pressed
  void DeSelColor();  // released

  Event<int> Clicked;

 protected:
  void OnClick() override { Clicked.Raise(spinAmount); }

 private:
  void ApplyTheme();

  int spinAmount = field("spinAmount", 10);
  Ref<Text> text = field("text");
  Ref<Image> buttonSelect = field("buttonSelect");
  Color textSelect = field("textSelect", Color{});
  // Without a theme the template's own colours stay.
  std::optional<Color> textSelectColor, buttonSelectColor, buttonDeSelectColor;
};

}  // namespace play
