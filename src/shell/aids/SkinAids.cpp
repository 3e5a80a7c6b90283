#include "core/ControllersManager.h"
#include "core/CountryContainer.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "services/theme/SkinManager.h"

// What stands there in one market only, and what the season changes: the casino switches a special skin on, the market's
// profile names its parts ("specialSkin").
namespace shell {
namespace {

std::string SkinPart(SpecialSkinDataKey key) {
  auto* skins = GetController<SkinManager>();
  return skins && skins->IsSpecialSkin() ? CountryContainer::Current().specialSkin.GetValueByKey(key) : "";
}

}  // namespace

// Grows the market's own variant of a piece, or none. Data: "templates": [{"country": "Belarus", "template": "popups/SupportNumbers"}].
class SkinTemplateSwapper : public Component {
 public:
  void OnCreate() override {
    auto own = std::ranges::find(templates, CountryContainer::Current().country, &Variant::country);
    if (own != templates.end()) own->piece.Build(Host());
  }

 private:
  struct Variant {
    Country country = field("country", Country::Belarus);
    Template piece = field("template");
  };
  std::vector<Variant> templates = field("templates");
};

// A piece of the special skin. Data: "specialSkinDataKey", "mainSkin" (what it takes the place of).
class SpecialSkinItem : public Component {
 public:
  void OnStart() override {
    std::string name = SkinPart(specialSkinDataKey);
    if (!Template::Exists(name)) return;
    if (mainSkin) mainSkin->Destroy();
    Template(name).Build(Host());
  }

 private:
  SpecialSkinDataKey specialSkinDataKey = field("specialSkinDataKey", SpecialSkinDataKey::SpecialSkinLobbyObjName);
  Ref<Object> mainSkin = field("mainSkin");
};

// A picture that the special skin has of its own. Data: "spriteName" (in the skin's folder of pictures).
class SpecialSkinSpriteSwapper : public Component {
 public:
  void OnStart() override {
    std::string folder = SkinPart(SpecialSkinDataKey::SpecialSkinAtlasName);
    if (folder.empty()) return;
    std::string name = folder + "/" + spriteName;
    if (!Picture::Exists(name))
      return MQLogger::LogError("The special skin has no picture " + name);  // the usual one stays
    if (auto* image = Get<Image>()) image->SetPictureName(name);
  }

 private:
  std::string spriteName = field("spriteName");
};

namespace {
const Component::Known<SkinTemplateSwapper> market("SkinTemplateSwapper");
const Component::Known<SpecialSkinItem> item("SpecialSkinItem");
const Component::Known<SpecialSkinSpriteSwapper> sprite("SpecialSkinSpriteSwapper");
}  // namespace

}  // namespace shell
