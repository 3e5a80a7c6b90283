#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace slots {

// The numbered plates of one win line beside the reels. They light up while the line shows; a tap asks to see it.
class LineButtons : public Owner {
 public:
  void Init();
  void Destroy();
  void SetHighlighted(bool highlighted, const Effect& light);
  Object* GetPrimaryButtonRect() const {
    return buttons.empty() || !buttons.front() ? nullptr : buttons.front()->Host();
  }
  int Id() const { return id; }

  Event<int> Click;

 private:
  void OnClick() { Click.Raise(id); }
  void CollectImages();

  std::vector<Ref<Button>> buttons = field("buttons");  // the first is the one that lines end at
  int id = field("id");
  std::vector<std::pair<Ref<Image>, std::optional<Effect>>> highlightImages;  // with the look they had before
};

}  // namespace slots
