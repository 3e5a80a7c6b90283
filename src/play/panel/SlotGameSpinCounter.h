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

// Shows how many free spins or respins are left. If it belongs to the popup of won free spins, it also holds back
// automatic spins while it is visible.
class SlotGameSpinCounter : public Component, public IActivatable {
 public:
  SlotGameSpinCounter();
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param) override;  // takes a number, an amount or a text; without a value the text stays
  void Deactivate() override;

  void SetCounterValue(int value);
  int Value() const { return value; }

  Event<int> CounterValueChanged;

 private:
  void BlockAutoSpins();
  void Play(const std::string& tweenId, std::function<void()> done = {});  // calls `done` at once if there is no tween

  Ref<Text> counterField = field("counterField");
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Ref<TweenAnimation> anim = field("anim");
  std::string showTweenId = field("showTweenId"), hideTweenId = field("hideTweenId");
  std::string changeTweenId = field("changeTweenId");  // the tween for each new number
  bool isFsWinPopup = field("isFsWinPopup");
  bool isActive = false;
  int value = 0;
};

}  // namespace play
