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
  void SetAvatarNull(std::string_view picture);  // shows this picture, for a player without an avatar
  AvatarData GenerateRandomAvatar(Sex sex);      // shows a random avatar, and returns it; nothing is saved

 private:
  void ShowPart(const Ref<Image>& image, Sex sex, const char* part, std::optional<int> id) const;

  Ref<Image> hairImage = field("hairImage"), eyesImage = field("eyesImage"), mouthImage = field("mouthImage");
  Ref<Image> bodyImage = field("bodyImage"), headImage = field("headImage"), specialImage = field("specialImage");
};

}  // namespace shell
