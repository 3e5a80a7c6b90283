#pragma once
#include <functional>
#include <string>

#include "core/IActivatable.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class Text;
class TweenAnimation;
}  // namespace engine

namespace play {

// How many free spins or respins are left. One that belongs to the popup of a free-spin win also holds automatic spins
// back while it shows.
class SlotGameSpinCounter : public Component, public IActivatable {
 public:
  SlotGameSpinCounter();
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param) override;  // a number, an amount of money or a text; empty: the text stays
  void Deactivate() override;

  void SetCounterValue(int value);
  int Value() const { return value; }

  Event<int> CounterValueChanged;

 private:
  void BlockAutoSpins();
  void Play(const std::string& tweenId, std::function<void()> done = {});  // one that it has not is done at once

  Ref<Text> counterField = field("counterField");
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Ref<TweenAnimation> anim = field("anim");
  std::string showTweenId = field("showTweenId"), hideTweenId = field("hideTweenId");
  std::string changeTweenId = field("changeTweenId");  // while it shows, each new number
  bool isFsWinPopup = field("isFsWinPopup");
  bool isActive = false;
  int value = 0;
};

}  // namespace play
