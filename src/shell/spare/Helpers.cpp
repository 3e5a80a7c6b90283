// No page uses them yet.
#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/market/CountryContainer.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/base/Lists.h"
#include "engine/data/Localization.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Touch.h"
#include "engine/ui/UIExtensions.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/widgets/ThemeFollower.h"

namespace shell {

// A text that reads differently by day.
class TermColorThemeSwitcher : public ThemeFollower {
 private:
  void OnTheme() override {
    if (auto* text = themeText ? themeText.Get() : Get<Text>()) text->SetTerm(IsNight() ? nightTerm : dayTerm);
  }
  Ref<Text> themeText = field("themeText");
  std::string nightTerm = field("nightThemeTranslationKey"), dayTerm = field("dayThemeTranslationKey");
};

// One picture a language; the image keeps its own for others. Data: "images": {"en": "logo_en"}.
class LocalizationDependedImage : public Component {
 public:
  void OnStart() override {
    Localization::Instance().Changed.Subscribe(this, &LocalizationDependedImage::Show);
    Show();
  }

 private:
  void Show() {
    auto found = images.find(Localization::Instance().LanguageCode());
    if (auto* image = Get<Image>(); image && found != images.end()) image->SetPictureName(found->second);
  }
  std::map<std::string, std::string> images = field("images");
};

// Stands there in one market only.
class CountryDependedElement : public Component {
 public:
  void OnCreate() override { Host()->SetActive(CountryContainer::Current().country == targetCountry); }

 private:
  Country targetCountry = field("targetCountry", Country::Belarus);
};

// Goes as soon as any scene is left.
struct DestroyOnUnload : Component {
  void OnCreate() override {
    World::Current().SceneUnloaded.Subscribe(this, [this](const std::string&) { Host()->Destroy(); });
  }
};

// A picture in the colour of the lobby, or in that of games. "gameColorPages": no games, and yet in a colour of their
// own on one sub-page or another.
struct ImageColorChanger : ThemeFollower {
  Ref<Image> image = field("image");
  Color lobbyColor = field("lobbyColor", Color{}), gameColorDay = field("gameColorDay", Color{}),
        gameColorNight = field("gameColorNight", Color{});
  std::vector<PageId> gameColorPages = field("gameColorPages");
  Ref<IPageNavigator> pages;

  void OnStart() override {
    if (gameColorPages.empty()) gameColorPages = {PageId::PiggyBank, PageId::SuperWheel};
    pages = GetController<IPageNavigator>();
    if (pages) pages->PageChanged.Subscribe(this, [this](IPage*) { Show(false); });
    if (pages) pages->SubPageChanged.Subscribe(this, [this](ISubPage*) { Show(true); });
    image->SetColor(lobbyColor);
  }
  void OnTheme() override {}  // the next page has the new colour
  void Show(bool isSubPage) {
    if (pages->CurrentOverlappedPage()) return;
    PageId page = pages->CurrentPageId();
    SubPageId part = pages->CurrentSubPageId();
    bool isPlain = isSubPage && (part == SubPageId::Albums || part == SubPageId::Rules ||
                                 std::ranges::count(gameColorPages, page) > 0);
    bool isGame = !isPlain && GameOf(page);
    image->SetColor(!isGame ? lobbyColor : IsNight() ? gameColorNight : gameColorDay);
  }
};

// Hides its group on some sub-pages, and while another page lies on top.
class ElementHiderBySubPage : public Component {
 public:
  void OnStart() override;

 private:
  void Decide();
  std::vector<SubPageId> excludedSubPages = field("excludedSubPages");
  bool hideOnOverlappedPages = field("hideOnOverlappedPages", false);
};

// Closes what stands on its object at the next press anywhere.
class ClosableByClick : public Component {
 public:
  void OnCreate() override;
  void OnFrame() override;

 private:
  void OnActive(bool on) { openedAt = on ? std::optional(Time().frame) : std::nullopt; }
  Ref<IActivatable> activatable;
  std::optional<uint64_t> openedAt;
};

void ElementHiderBySubPage::OnStart() {
  if (auto* navigator = GetController<IPageNavigator>()) {
    navigator->PageChanged.Subscribe(this, [this](IPage*) { Decide(); });
    navigator->CurrentPageReopened.Subscribe(this, &ElementHiderBySubPage::Decide);
    navigator->SubPageChanged.Subscribe(this, [this](ISubPage*) { Decide(); });
    navigator->OverlappedPageChanged.Subscribe(this, [this](IPage*) { Decide(); });
  }
  Decide();
}

void ElementHiderBySubPage::Decide() {
  auto* navigator = GetController<IPageNavigator>();
  if (!navigator) return;
  bool hides = Contains(excludedSubPages, navigator->CurrentSubPageId()) ||
               (hideOnOverlappedPages && navigator->CurrentOverlappedPage());
  SetActive(Get<CanvasGroup>(), !hides);
}

void ClosableByClick::OnCreate() {
  activatable = Get<IActivatable>();
  if (activatable) activatable->ActiveStateChanged.Subscribe(this, &ClosableByClick::OnActive);
}

void ClosableByClick::OnFrame() {
  if (!openedAt || !activatable || !Touch::Current().WasPressed() || *openedAt == Time().frame) return;
  openedAt.reset();
  activatable->Deactivate();
}

namespace {
const Component::Known<TermColorThemeSwitcher> termSwitcher;
const Component::Known<LocalizationDependedImage> image;
const Component::Known<CountryDependedElement> country;
const Component::Known<DestroyOnUnload> unload;
const Component::Known<ImageColorChanger> colour;
const Component::Known<ElementHiderBySubPage> hider;
const Component::Known<ClosableByClick> closable;
}  // namespace

}  // namespace shell
