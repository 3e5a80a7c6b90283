#pragma once
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "features/jackpots/Jackpots.h"

namespace features::jackpots {

// One digit of a chance that is looked for; "-" stands for any.
class CollectableJackpotInputFieldDigit : public Component {
 public:
  void OnCreate() override;
  int Number() const { return number; }  // -1: any
  void SetNumber(int value);
  void Activate() { inputField->Activate(); }
  Event<> DigitChanged;

 private:
  void OnWritten(std::string text);
  Ref<InputField> inputField = field("inputField");
  int number = -1;
};

// Nine of them: "---01-7--" is what the casino looks for among the player's chances.
class ChanceFinder : public Component {
 public:
  void OnCreate() override;
  std::string Filter() const;  // empty while every digit may be any
  void Clear();
  Event<> Changed;  // once he stops typing
  static bool Fits(const std::string& filter, const std::string& digits);

 private:
  void OnDigit(size_t index);
  std::vector<Ref<CollectableJackpotInputFieldDigit>> digits = field("digits");
  Ref<Button> clear = field("clear");
  Tween pause;
};

}  // namespace features::jackpots
