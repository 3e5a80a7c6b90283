/*
 * Draws a face from layered pictures, one image for each part, chosen by sex and part number. The
 * asset `avatars/Parts` says how many pictures each part has, and both drawing and random
 * generation take their limits from it. A face is either one special picture or a set of ordinary
 * parts.
 */
#include "shell/avatar/ViewPersonal.h"

#include "engine/base/Random.h"
#include "engine/ui/UIExtensions.h"

namespace shell {
namespace {

const Component::Known<ViewPersonal> known;

// What there is to draw from.
struct ProfileSexConfig {
  float chanceSpecial = field("chanceSpecial", 0.1f);
  std::map<std::string, int> male = field("male"), female = field("female");

  // Sex::None and a part that the asset doesn't list both count 0, which ShowPart treats as
  // nothing to show.
  int Count(Sex sex, const std::string& part) const {
    if (sex == Sex::None) return 0;
    const auto& counts = sex == Sex::male ? male : female;
    auto found = counts.find(part);
    return found == counts.end() ? 0 : found->second;
  }
};

const ProfileSexConfig& Config() {
  // Loaded at the first use and kept for the rest of the run.
  static const auto config = LoadAsset<ProfileSexConfig>("avatars/Parts");
  return *config;
}

}  // namespace

void ViewPersonal::ShowPart(const Ref<Image>& image, Sex sex, const char* part, std::optional<int> id) const {
  int count = Config().Count(sex, part);
  bool isThere = id && *id >= 0 && count > 0;
  SetActive(image.Get(), isThere);
  // The remainder keeps a number within the pictures there are: with 4 hair pictures, id 6 shows
  // "hair_2".
  if (isThere) image->SetPictureName("avatars/" + NameOf(sex) + "/" + part + "_" + std::to_string(*id % count));
}

void ViewPersonal::SetFromData(const AvatarSettingsData& data) {
  if (data.Avatar) return SetFromData(*data.Avatar, data.Sex);
  MQLogger::LogWarning("data.avatar = Null " + data.FirstName + " " + data.SecondName);
}

void ViewPersonal::SetFromData(const AvatarData& data, Sex sex) {
  // A special picture replaces the whole face, so the ordinary parts get no id and are hidden.
  auto part = [&](std::optional<int> id) { return data.special ? std::nullopt : id; };
  ShowPart(bodyImage, sex, "body", part(data.body));
  ShowPart(headImage, sex, "head", part(data.head));
  ShowPart(mouthImage, sex, "mouth", part(data.mouth));
  ShowPart(eyesImage, sex, "eyes", part(data.eyes));
  ShowPart(hairImage, sex, "hair", part(data.hair));
  ShowPart(specialImage, sex, "special", data.special);
}

void ViewPersonal::SetAvatarNull(std::string_view picture) {
  // Sex::None hides all six images, so specialImage has to be switched on again afterwards.
  SetFromData(AvatarData(), Sex::None);
  SetActive(specialImage.Get(), true);
  specialImage->SetPictureName(picture);
}

AvatarData ViewPersonal::GenerateRandomAvatar(Sex sex) {
  Random& dice = Random::Shared();
  // The bound stays at least 1 even for a part without pictures; ShowPart then hides that part.
  auto any = [&](const char* part) { return dice.Next(std::max(1, Config().Count(sex, part))); };
  AvatarData data;
  if (dice.Chance(Config().chanceSpecial)) data.special = any("special");
  else {
    data.head = any("head");
    data.eyes = any("eyes");
    data.mouth = any("mouth");
    data.body = any("body");
    data.hair = any("hair");
  }
  SetFromData(data, sex);
  return data;
}

}  // namespace shell
