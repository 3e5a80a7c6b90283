#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/jackpots/collectable/CollectableJackpotController.h"
#include "services/images/ImageLoader.h"
#include "services/text/MoneyText.h"

namespace features::jackpots {
namespace {

// A piece of the rules that knows the jackpot: "{0}" is the price of a chance, "{1}" the sum, "{2}" the share of each
// bet. Its picture may be another for each sum: the word "PREFIX50000" names it, a picture or an address.
class CollectableJackpotLocalizableRulesElement : public Component {
 public:
  void SetupElement(const CollectableJackpotData& jackpot) {
    if (text)
      text->SetText(Format(Term(textLocKey), MoneyText(jackpot.chancePrice), MoneyText(jackpot.totalAmount),
                           Json(jackpot.deductionPercent).Text()));
    if (!image) return;
    auto own = Localization::Instance().FindTranslation(imageLocKeyPrefix + std::to_string(jackpot.totalAmount));
    std::string usual = Term(defaultImageLocKey), name = own && !own->empty() ? *own : usual;
    bool isAddress = name.starts_with("https://");
    image->SetPictureName(!isAddress && Picture::Exists(name) ? name : usual);
    if (isAddress) ImageLoader::GetSpriteForImage(this, name, image);
  }

 private:
  Ref<Text> text = field("text");
  Ref<Image> image = field("image");
  std::string textLocKey = field("textLocKey"), imageLocKeyPrefix = field("imageLocKeyPrefix"),
              defaultImageLocKey = field("defaultImageLocKey");
};

// Fills them anew with each jackpot of the page's game.
class CollectableJackpotLocalizableRules : public Component {
 public:
  void OnStart() override {
    if (auto* controller = GetController<CollectableJackpotController>())
      controller->ActiveJackpotReceived.Subscribe(this, [this](GameName) { SetUp(); });
    Localization::Instance().Changed.Subscribe(this, &CollectableJackpotLocalizableRules::SetUp);
    SetUp();
  }
  void OnEnable() override { SetUp(); }

 private:
  void SetUp() {
    auto* controller = GetController<CollectableJackpotController>();
    const auto* jackpot = controller ? controller->CurrentActiveJackpot(controller->PageGame) : nullptr;
    for (const auto& one : elements) {
      one->Host()->SetActive(jackpot != nullptr);
      if (jackpot) one->SetupElement(*jackpot);
    }
  }
  std::vector<Ref<CollectableJackpotLocalizableRulesElement>> elements = field("elements");
};

const Component::Known<CollectableJackpotLocalizableRulesElement> element;
const Component::Known<CollectableJackpotLocalizableRules> known;

}  // namespace
}  // namespace features::jackpots
