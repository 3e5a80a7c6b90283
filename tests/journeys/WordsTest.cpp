#include <cstdlib>
#include <filesystem>
#include <map>
#include <set>

#include "core/Game.h"
#include "core/names/SubPageId.h"
#include "engine/base/Home.h"
#include "engine/data/Assets.h"
#include "engine/device/Display.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Text.h"
#include "services/languages/LanguageManager.h"
#include "slots/kit/prizes/IPickGameImplementing.h"
#include "slots/popups/SlotGameGrandPopup.h"
#include "slots/reels/ReelBase.h"
#include "support/GameJourney.h"

namespace {
using namespace engine;

struct Words : GameJourney {
  std::set<std::pair<const Text*, std::string>> known;
  std::string moment;
  Words() : GameJourney({.demo = false, .balance = "100000.00", .tokenLife = std::chrono::hours(9)}) {}

  void Walk(const Object* object, float alpha) {
    if (!object->IsActive() || !object->IsShown()) return;
    if (const auto* canvas = object->Get<Canvas>(); canvas && !canvas->IsEnabled()) return;
    for (const auto* group : object->GetAll<CanvasGroup>())
      if (group->IsEnabled()) alpha = group->IgnoresParents() ? group->GetAlpha() : alpha * group->GetAlpha();
    if (alpha < 0.05f) return;
    if (const auto* text = object->Get<Text>(); text && text->IsEnabled() && text->Characters() > 2) {
      if (known.emplace(text, text->GetText()).second) Tell(*text);
    }
    for (const Object* child : object->Children()) Walk(child, alpha);
  }
  void Tell(const Text& text) {
    const auto& layout = text.SetLayout();
    const Vec2 box = text.Host()->LocalArea().size, ink = layout.Size();
    const float grown = text.Host()->World().Direction({0, 1}).Length();
    std::string words = text.GetText();
    for (char& c : words) if (c == '\n' || c == '\t') c = ' ';
    std::printf("~\t%s\t%d\t%.0f\t%.0f\t%.0f\t%.0f\t%.1f\t%.1f\t%s\t%s\t%s\n", moment.c_str(), layout.IsCut(), box.x, box.y, ink.x,
                ink.y, layout.FontSize() * grown, text.Settings().minSize * grown, text.GetTerm().c_str(), text.Host()->Path().c_str(), words.c_str());
  }
  void Look() { for (const Object* root : world->Roots()) Walk(root, 1); }
  void Pass(float seconds) {
    for (; seconds > 0; seconds -= 0.35f) world->Run(0.35f, 0.05f), Look();
  }
  void Begin() {
    ASSERT_TRUE(ArrivesInLobby());
    core::GetController<services::LanguageManager>()->SetLanguage(std::getenv("WORDS_LANG"));
    world->Run(1);
    ASSERT_TRUE(ArrivesInLobby());
    float width = 1280, height = 720;
    std::sscanf(std::getenv("WORDS_SIZE"), "%fx%f", &width, &height);
    Display::Shared().SetSize({width, height});
    world->Run(1);
  }
};

TEST_F(Words, Play) {
  const std::string name = std::getenv("WORDS_GAME");
  slots::IPickGameImplementing::IsUnattended = true;
  Begin();
  shell::OpenPageAnyway(core::GameOf(name).page);
  ASSERT_TRUE(Until([&] { return CanPlay(); }));
  moment = name;
  Pass(3);
  auto* navigator = core::GetController<shell::IPageNavigator>();
  moment = name + ".rules";
  if (navigator->TryActivateSubPage(core::SubPageId::Rules)) {
    Pass(2);
    shell::OpenPageAnyway(core::PageId::GameSelector);
    world->Run(1);
    shell::OpenPageAnyway(core::GameOf(name).page);
    Until([&] { return CanPlay(); });
  } else std::printf("no rules\n");
  std::set<std::string> answers;
  if (std::filesystem::exists(AssetRoot() / "games" / name / "answers"))
    for (const auto& file : std::filesystem::directory_iterator(AssetRoot() / "games" / name / "answers"))
      answers.insert(file.path().stem().string());
  for (const std::string& one : answers) {
    moment = name + "." + one;
    casino.Force(name, one);
    if (!Until([&] { return CanPlay(); })) {
      std::printf("STUCK before %s\n", one.c_str());
      break;
    }
    Touch::Current().Tap(Play());
    world->Run(0.5f, 0.05f);
    for (float spent = 0; spent < 200 && !CanPlay(); spent += 0.35f) {
      Pass(0.35f);
      for (auto* popup : Opened()->Host()->GetAllBelow<slots::SlotGameGrandPopup>())
        if (auto* start = popup->Host()->Child("Window/Buttons/Start"); start && IsInReach(start)) Touch::Current().Tap(start);
    }
    Pass(1.5f);
  }
  std::printf("done, %zu answers\n", answers.size());
  std::fflush(stdout);
  missed.clear();
  Display::Shared().SetSize({1280, 720});
  slots::IPickGameImplementing::IsUnattended = false;
}

TEST_F(Words, Pages) {
  Begin();
  world->Run(3);
  moment = "lobby";
  Pass(1);
  auto clear = [&] {
    auto* popups = core::GetController<services::IPopupManager>();
    for (int i = 0; i < 9 && popups->CurrentPopup(); ++i) popups->HidePopup(popups->CurrentPopup()), world->Run(0.5f);
  };
  for (const auto& [page, name] : NamesOf(core::PageId{})) {
    if (core::GameOf(page)) continue;
    clear();
    moment = std::string(name);
    shell::OpenPageAnyway(page);
    world->Run(1.5f, 0.05f);
    if (!PageIs(page)) continue;
    Pass(2.5f);
    for (const auto& [sub, subName] : NamesOf(core::SubPageId{})) {
      if (subName == "FeatureVariant") continue;  // shows nothing without a product
      auto* navigator = core::GetController<shell::IPageNavigator>();
      if (!PageIs(page) || !navigator->TryActivateSubPage(sub)) continue;
      moment = std::string(name) + "/" + std::string(subName);
      world->Run(1, 0.05f);
      Pass(1.8f);
    }
  }
  std::printf("done\n");
  std::fflush(stdout);
  missed.clear();
  Display::Shared().SetSize({1280, 720});
}
}  // namespace
