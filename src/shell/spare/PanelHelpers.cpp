#include "engine/scene/Template.h"
#include "engine/ui/Action.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"

// Small companions of panels and lists.
namespace shell {
namespace {

// Writes the numbers along the sides of a grid, 10 to 1 and 10 to 0. "rowsParent": groups.
struct TableVisualization : Component {
  Ref<Object> columnParent = field("columnParent"), rowsParent = field("rowsParent");
  Template label = field("label");
  void OnStart() override {
    for (int number = 10; number >= 0; --number) {
      if (number > 0) Ref(label.Build<Text>(columnParent))->SetText(std::to_string(number));
      Ref(label.Build<Text>(rowsParent))->SetText(std::to_string(number));
    }
  }
};

// Opens an input panel below a list, which makes room for it and shows its end.
struct RemovePopupButton : Component {
  Ref<Object> inputPanel = field("inputPanel");
  Ref<ScrollView> scrollView = field("scrollView");
  void ClickOtherButton() { Open(!inputPanel->IsActive()); }
  void SetButtonSelect() { Open(false); }
  void Open(bool on) {
    if (on == inputPanel->IsActive()) return;
    constexpr float room = 130;
    inputPanel->SetActive(on);
    Object* list = scrollView->Host();
    list->SetOffsets(list->OffsetMin() + Vec2{0, on ? room : -room}, list->OffsetMax());
    if (on) scrollView->SetVerticalPosition(0);
  }
};

const Component::Known<TableVisualization> table;
const Component::Known<RemovePopupButton> input;
const Action::Known open("ClickOtherButton", &RemovePopupButton::ClickOtherButton);
const Action::Known close("SetButtonSelect", &RemovePopupButton::SetButtonSelect);

}  // namespace
}  // namespace shell
