/*
 * Passes taps on a line's plates on as the line's id, and switches the effect of their background
 * images, whose former look is saved at the first highlight and restored when it ends.
 */
#include "slots/view/LineButtons.h"

namespace slots {

void LineButtons::Init() {
  for (Button* button : buttons)
    if (button) button->Clicked.Subscribe(this, &LineButtons::OnClick);
  CollectImages();
}

void LineButtons::Destroy() {
  for (Button* button : buttons)
    if (button) button->Clicked.Unsubscribe(this, &LineButtons::OnClick);
}

void LineButtons::CollectImages() {
  if (!highlightImages.empty()) return;
  for (Button* button : buttons)
    for (const char* name : {"LinesColorBgImage", "LinesBgImage"})
      if (Object* child = button ? button->Host()->Child(name) : nullptr)
        if (Image* image = child->Get<Image>()) highlightImages.emplace_back(image, std::nullopt);
}

void LineButtons::SetHighlighted(bool highlighted, const Effect& light) {
  CollectImages();
  for (auto& [image, before] : highlightImages) {
    if (!image) continue;
    // Saved only once: a second highlight in a row would otherwise store the light itself as the
    // look to restore.
    if (highlighted && !before) before = image->GetEffect();
    image->SetEffect(highlighted ? light : before.value_or(Effect{}));
  }
}

}  // namespace slots
