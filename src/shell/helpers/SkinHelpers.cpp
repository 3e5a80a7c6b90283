#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/theme/SkinManager.h"
#include "shell/loading/GameLoader.h"

// What stands there in one market only, and what the season changes: the casino switches a special skin on, the
// market's profile names its parts ("specialSkin").
namespace shell {
namespace {

std::string SkinPart(SpecialSkinDataKey key) {
  auto* skins = GetController<SkinManager>();
  return skins && skins->IsSpecialSkin() ? CountryContainer::Current().specialSkin.GetValueByKey(key) : "";
}

}  // namespace

// Grows the market's own variant of a piece, or none. Data: "templates": [{"country": "Belarus", "template":
// "popups/SupportNumbers"}].
class SkinTemplateSwapper : public Component {
 public:
  void OnCreate() override {
    auto own = std::ranges::find(templates, CountryContainer::Current().country, &Variant::country);
    if (own == templates.end()) return;
    Object* piece = own->piece.Build(Host());
    auto* helper = piece ? piece->Get<GameLoaderHelper>() : nullptr;
    auto* loader = GetInParents<GameLoader>();
    if (helper && loader) loader->ActiveStateChanged.Subscribe(helper, &GameLoaderHelper::UpdateAdditionalBackStatus);
  }

 private:
  struct Variant {
    Country country = field("country", Country::Belarus);
    Template piece = field("template");
  };
  std::vector<Variant> templates = field("templates");
};

// What the market has of its own in a list by markets; nothing where it isn't named.
template <class V> const V* OwnOf(const std::map<std::string, V>& markets) {
  auto own = markets.find(NameOf(CountryContainer::Current().country));
  return own == markets.end() ? nullptr : &own->second;
}

// The market's own picture, or none. Data: "sprites": {"Nigeria": "logo_ng"}.
class SkinSpriteSwapper : public Component {
 public:
  void OnStart() override {
    const std::string* own = OwnOf(sprites);
    auto* image = Get<Image>();
    if (!image) return;
    image->SetPictureName(own ? *own : "");
    image->SetEnabled(own != nullptr);  // without a picture an image fills its rectangle with its colour
  }

 private:
  std::map<std::string, std::string> sprites = field("sprites");
};

// A text that is aligned as the market reads it. Data: "alignments": {"Nigeria": "left"}.
class UITextAlignmentByCountry : public Component {
 public:
  void OnStart() override {
    auto* text = Get<Text>();
    const TextAlign* own = OwnOf(alignments);
    if (!text || !own) return;
    TextSettings settings = text->Settings();
    settings.align = *own;
    text->SetSettings(settings);
  }

 private:
  std::map<std::string, TextAlign> alignments = field("alignments");
};

// Stands in another place in one market or another. Data: "preloadHoldPos": {"Nigeria": [0, -70]}.
class ProgressContPos : public Component {
 public:
  void OnStart() override {
    if (const Vec2* own = OwnOf(preloadHoldPos)) Host()->SetPosition(*own);
  }

 private:
  std::map<std::string, Vec2> preloadHoldPos = field("preloadHoldPos");
};

// A piece of the special skin. "mainSkin": what it takes the place of.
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
    // The usual one stays.
    if (!Picture::Exists(name)) return MQLogger::LogError("The special skin has no picture " + name);
    if (auto* image = Get<Image>()) image->SetPictureName(name);
  }

 private:
  std::string spriteName = field("spriteName");
};

namespace {
const Component::Known<SkinTemplateSwapper> market;
const Component::Known<SkinSpriteSwapper> picture;
const Component::Known<UITextAlignmentByCountry> alignment;
const Component::Known<ProgressContPos> place;
const Component::Known<SpecialSkinItem> item;
const Component::Known<SpecialSkinSpriteSwapper> sprite;
}  // namespace

}  // namespace shell
