#include "features/contests/Contests.h"
#include "shell/popups/PageDialog.h"
#include "engine/ui/Text.h"

namespace features::contests {
namespace {

// A long description shows its beginning, and a button that unfolds the rest; another one folds it again. Data: "text" in
// its "view", "unfold", "fold", "whole" (the dialog) with "wholeText".
class DescriptionSizeControl : public Component {
 public:
  void OnCreate() override {
    unfold->Clicked.Subscribe(this, [this] {
      wholeText->SetText(text->GetText());
      whole->Show(unfold->Host()->WorldCenter());
    });
    fold->Clicked.Subscribe(this, [this] { whole->Hide(); });
  }
  void OnLateFrame() override { unfold->Host()->SetActive(text->Host()->Size().y > view->Size().y + lastLine); }

 private:
  static constexpr float lastLine = 26;  // an empty one
  Ref<Text> text = field("text"), wholeText = field("wholeText");
  Ref<Object> view = field("view");
  Ref<Button> unfold = field("unfold"), fold = field("fold");
  Ref<PageDialog> whole = field("whole");
};
const Component::Known<DescriptionSizeControl> known("DescriptionSizeControl");

}  // namespace
}  // namespace features::contests
