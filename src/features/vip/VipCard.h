#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"
#include "features/vip/VipLooks.h"

namespace features::vip {

// The card of a member, or of a step that he may reach. Data: "image", "title", "number", "endDate", all but the first
// may be absent, and "sparkles" (in the colour of the status, where the market allows particles).
class VipCard : public Component {
 public:
  void Show(const UserSubscriptionData& subscription);
  void Show(VipStatus status, const std::string& number, const std::string& end);

 private:
  Ref<Image> image = field("image");
  Ref<Particles> sparkles = field("sparkles");
  Ref<Text> title = field("title"), number = field("number"), endDate = field("endDate");
};

}  // namespace features::vip
