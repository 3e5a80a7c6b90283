#pragma once
#include <string>
#include <vector>

#include "core/IActivatable.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/wheels/Wheels.h"
#include "shell/carousel/PagesCarousel.h"

namespace features::wheels {

// One way to a wheel: a picture and a sentence.
class GetWheelItem : public Component {
 public:
  void SetData(const std::string& words, const std::string& picture);
  float Height() const;  // with all of its words

 private:
  Ref<Text> text = field("text");
  Ref<Image> image = field("image");
  float least = field("least", 72.0f);
};

// Builds the ways out of one text: "[bet]Play.||[vip]Reach a status." What stands in front chooses the picture. "item":
// a template; "pictures": {"[bet]": "icons/spin"}.
class HowGetWheelRule : public Component {
 public:
  std::vector<GetWheelItem*> Build(Object* holder);

 private:
  std::string term = field("term", "Wheels_how_to_get");
  Template item = field("item");
  std::vector<std::pair<std::string, Json>> pictures = field("pictures");
};

// How many of the first items fill each page. A page is never empty, however tall its item is.
std::vector<int> PackPages(const std::vector<float>& heights, float most);

// Tells who has no wheel how to get one, a few ways a page. "page": a template; "pages": where they stand; "height": of
// a page; "count": how many wheels his status brings.
class GetWheelPopup : public Component, public IActivatable {
 public:
  void OnCreate() override;
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void Fill();
  Ref<CanvasGroup> group = field("group");
  Template page = field("page");
  Ref<Object> pages = field("pages");
  Ref<shell::PagesCarousel> carousel = field("carousel");
  Ref<Text> count = field("count");
  Ref<HowGetWheelRule> rule = field("rule");
  float height = field("height", 250.0f);
  bool isActive = false, isFilled = false;
  Tween fade;
};

}  // namespace features::wheels
