#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/tiles/LinkPanel.h"

namespace lobby {

// The tile of a feature, whose picture may come from elsewhere. Data besides: "picture", and "icon" and "title" (on a
// lobby/TileName), which show without one.
class PicturePanel : public LinkPanel {
 public:
  void Initialize(const LobbyGamePanelData& data, int index) override {
    LinkPanel::Initialize(data, index);
    UpdateStatus();
  }

 protected:
  void Show(const PicturePtr& wanted) {
    if (!picture) return;
    if (wanted) picture->SetPicture(wanted);
    FadeTo(picture, wanted ? 1 : 0, 0.25f);
    if (icon) icon->Host()->SetActive(!wanted);
    ShowTitle(!wanted);  // the picture says it all
  }
  void ShowTitle(bool on) {
    if (title) title->Host()->Parent()->SetActive(on);
  }

  Ref<Text> title = field("title");

 private:
  Ref<Image> picture = field("picture"), icon = field("icon");
};

}  // namespace lobby
