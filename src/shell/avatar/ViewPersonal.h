#pragma once
#include <optional>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "models/profile/AvatarSettingsData.h"

namespace shell {

// Draws a player's face: assets/avatars/Face.json.
class ViewPersonal : public Component {
 public:
  void SetFromData(const AvatarSettingsData& data);
  void SetFromData(const AvatarData& data, Sex sex);
  void SetAvatarNull(std::string_view picture);  // of whom nothing is known
  AvatarData GenerateRandomAvatar(Sex sex);      // shows it too; nobody else knows of it yet

 private:
  void ShowPart(const Ref<Image>& image, Sex sex, const char* part, std::optional<int> id) const;

  Ref<Image> hairImage = field("hairImage"), eyesImage = field("eyesImage"), mouthImage = field("mouthImage");
  Ref<Image> bodyImage = field("bodyImage"), headImage = field("headImage"), specialImage = field("specialImage");
};

}  // namespace shell
