#include "core/market/CountryContainer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "features/account/Account.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"

namespace features::account {
namespace {

// A plate with a colour in each corner, and a shadow of its own. "corners": from the upper left in rows.
class FourCornerPlate : public Graphic {
 public:
  void SetCorners(const std::vector<Color>& value, Color below) {
    Change(corners, value);
    Change(shadow, below);
  }
  void Paint(Painter& painter, Area area) override {
    if (corners.size() < 4) return;
    painter.Shadow({area.min - Vec2{0, 4}, area.size}, radius, 14, shadow);
    painter.FillRounded(area, radius, Corners(corners[2], corners[0], corners[1], corners[3]));
  }

 private:
  std::vector<Color> corners = field("corners");
  float radius = field("radius", 20.0f);
  Color shadow;
};

struct VipLook {
  std::vector<Color> corners = field("corners");
  Color sparkles = field("sparkles"), shadow = field("shadow");
};

// The player's part of the profile in the colours of his status. "looks": by status.
class ProfileVipLook : public Component {
 public:
  void OnStart() override {
    GetModel<ProfileModel>()->ModelUpdated.Subscribe(this, &ProfileVipLook::Show);
    IPlayer::Changed.Subscribe(this, &ProfileVipLook::Show);
    Show();
  }

 private:
  void Show() {
    const auto& subscription = GetModel<ProfileModel>()->ProfileData.subscription;
    auto look =
        std::ranges::find(looks, subscription ? subscription->VipStatus : "", &decltype(looks)::value_type::first);
    const auto& market = CountryContainer::Current().vipParams;
    bool isVip = look != looks.end();
    sparkles->Host()->SetActive(market.isParticlesON);
    sparkles->SetColor(isVip ? look->second.sparkles : usualSparkles);
    if (!isVip) return;
    plate->SetCorners(look->second.corners, look->second.shadow);
    auto status = ParseEnum<VipStatus>(look->first).value_or(VipStatus::None);
    auto own = std::ranges::find(market.vipImagePairs, status, &VipSpriteData::status);
    if (own == market.vipImagePairs.end()) return;
    const std::string& picture = market.use3dIconForProfile ? own->vipSprite3D : own->vipSprite2D;
    if (!picture.empty()) icon->SetPictureName(picture);
  }

  std::vector<std::pair<std::string, VipLook>> looks = field("looks");
  Color usualSparkles = field("usualSparkles");  // without a status
  Ref<FourCornerPlate> plate = field("plate");
  Ref<Particles> sparkles = field("sparkles");
  Ref<Image> icon = field("icon");
};

const Component::Known<FourCornerPlate> plate;
const Component::Known<ProfileVipLook> known;

}  // namespace
}  // namespace features::account
