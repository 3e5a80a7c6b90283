#pragma once
#include <string>
#include <vector>

#include "core/Manager.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "features/developer/Developer.h"
#include "features/developer/ToolbarToolkit.h"
#include "shell/debug/DebugList.h"

namespace features::developer {

// A line of the panel, of whatever kind: data names the parts that it has.
class DebugRow : public Component {
 public:
  void Show(const DebugOption& shown);
  Event<> Written;

  void OnCreate() override;

 private:
  void Write(const std::string& value);
  void OnPressed();

  Ref<Text> label = field("label"), value = field("value");
  Ref<Button> button = field("button");
  Ref<Toggle> toggle = field("toggle");
  Ref<InputField> input = field("input");
  Ref<Slider> slider = field("slider");
  DebugOption option;
};

// The panel for testers lies over whatever is on the screen. F1 opens and closes it, or five quick taps on one place at
// the top of the screen. Everything it offers stands beside it on the same object, or in the open game (IDebugOptions).
class DebugPanel : public Manager {
 public:
  void Open();
  void Close();
  bool IsOpen() const { return sheet->IsActive(); }
  void Say(std::string text);  // what became of it

  void OnCreate() override;
  void OnFrame() override;

 private:
  bool WasCalled();
  void Toggle() {
    if (IsOpen()) Close();
    else Open();
  }
  void Offer();
  void Build(const DebugList& list);

  void GoTo(int group);

  Ref<Object> sheet = field("sheet"), contents = field("contents");
  Ref<ScrollView> view = field("view");
  Ref<ToolbarToolkit> groups = field("groups");  // a button for each, which leaps to it
  Ref<Text> said = field("said");
  Ref<Button> close = field("close");
  std::string shape;  // of what is shown: the same lines only take other values
  std::vector<Ref<DebugRow>> rows;
  int taps = 0;
  double lastTap = 0;
  Vec2 tapPlace;
};

}  // namespace features::developer
