/*
 * Puts a reskin on the slot that is open and takes it off again, driven by the debug panel or, at
 * the start of a game, by OnFrame. Begin ties the loader to the slot and notes its layout; Load
 * then runs CoLoad, which asks the script app for layout, animation flag and storage, fetches the
 * files and dresses the game. TakeOff undoes the look, and Leave also lets go of the game. The
 * game, its view, the layout and the dress belong together, so they change through these methods.
 */
#include "features/developer/reskin/ReskinLoader.h"

#include <fmt/format.h>

#include "api/NetworkManager.h"
#include "core/ControllersManager.h"
#include "engine/base/Text.h"
#include "engine/files/Preferences.h"
#include "engine/files/SecureStorage.h"
#include "engine/scene/World.h"
#include "features/developer/DebugPanel.h"
#include "features/developer/GameDebugOptions.h"
#include "play/page/GamePage.h"
#include "services/audio/AudioSubManager.h"
#include "shell/loading/IGameLoader.h"
#include "shell/pages/PageNavigator.h"
#include "slots/game/SlotGame.h"
#include "slots/symbols/FullAnimations.h"
#include "slots/view/SlotView.h"

namespace features::developer {
namespace {

const Component::Known<ReskinLoader> known;

// What the artist has set on this device.
constexpr const char* isOnKey = "Reskins";
constexpr const char* atStartKey = "ReskinsAtStart";
constexpr const char* appKey = "ReskinScriptApp";
constexpr const char* storageKey = "ReskinStorage";
constexpr const char* tokenKey = "ReskinToken";

constexpr double timeLimit = 10, timeout = 60;  // seconds: for an answer, for all files
// The first stands for no reskin, and the Load button refuses it.
const std::vector<std::string> versions = {"Default", "Reskin1", "Reskin2", "Reskin3", "Reskin4", "Reskin5"};

bool IsOn(const char* key) { return Preferences::Shared().GetInt(key) == 1; }

void SetOn(const char* key, bool on) {
  Preferences::Shared().Set(key, on ? 1 : 0);
  Preferences::Shared().Save();
}

slots::SlotGame* SlotOnScreen() {
  play::GamePage* page = OpenGame();
  return page ? dynamic_cast<slots::SlotGame*>(page->Play().Game()) : nullptr;
}

// Covers the game for as long as it stands. Whoever leaves for another game waits for that one.
struct Cover {
  // The cover is a local of CoLoad, so the loader is lifted when the routine's variables go,
  // wherever it ends.
  Cover() {
    if (auto* loader = GetController<shell::IGameLoader>()) loader->Activate({});
  }
  ~Cover() {
    auto* navigator = GetController<shell::PageNavigator>();
    auto* page = navigator ? dynamic_cast<play::GamePage*>(navigator->CurrentPage()) : nullptr;
    // A game page without a game is still loading one, and that load needs the loader to stay up.
    if (page && !page->Play().Game()) return;
    if (auto* loader = GetController<shell::IGameLoader>()) loader->Deactivate();
  }
  Cover(const Cover&) = delete;
};

}  // namespace

// ---- the panel

void ReskinLoader::Offer(DebugList& list) {
  list.Begin("New looks");
  list.Switch(
      "Reskins", [] { return IsOn(isOnKey); },
      [this](bool on) {
        // The look has to come off here, since OnFrame does nothing once the switch is off.
        if (!on) Reset();
        SetOn(isOnKey, on);
      });
  if (!IsOn(isOnKey)) return;
  auto text = [&](const char* label, const char* key) {
    list.Field(
        label, [key] { return Preferences::Shared().GetText(key); },
        [key](const std::string& value) {
          Preferences::Shared().Set(key, value);
          Preferences::Shared().Save();
        });
  };
  text("Script app", appKey);
  text("Storage or folder", storageKey);
  list.Secret(
      "Token to save", [] { return SecureStorage::Shared().Get(tokenKey); },
      [](const std::string& value) { SecureStorage::Shared().Set(tokenKey, value); });
  list.Switch("Load at start", [] { return IsOn(atStartKey); }, [](bool on) { SetOn(atStartKey, on); });
  // Offering the list also ties the loader to the open slot, as the entries below need its name
  // and layout.
  if (!Begin()) return;
  list.Choice("Reskin", versions, [this] { return version; }, [this](const std::string& chosen) { version = chosen; });
  list.Button("Load", [this] {
    if (version == versions.front()) Need<DebugPanel>()->Say("Choose a reskin");
    else Load(version);
  });
  list.Button("Reset", [this] { Reset(); });
  list.Button("Ask for storage", [this] { AskForStorage(); });
  list.Button("Save layout", [this] { SaveLayout(); });
  OfferLayout(list);
}

void ReskinLoader::OfferLayout(DebugList& list) {
  std::vector<std::string> names = layout.Names();
  if (names.empty()) return;
  // The chosen name may be gone, for example when "Frame" has become "UprightFrame" after a turn.
  // The first one takes its place.
  if (!std::ranges::count(names, element)) element = names.front();
  list.Begin("Layout");
  list.Choice("Element", names, [this] { return element; }, [this](const std::string& chosen) { element = chosen; });
  using Values = ReskinLayout::Values;
  auto number = [&](const char* label, float Values::* member) {
    list.Number(
        label, [this, member] { return layout.Get(element).*member; },
        [this, member](float value) {
          // Set takes a whole set of values, so the others are read first and go back unchanged.
          Values values = layout.Get(element);
          values.*member = value;
          layout.Set(element, values);
        });
  };
  number("X", &Values::x);
  number("Y", &Values::y);
  number("Width", &Values::width);
  number("Height", &Values::height);
  number("Scale", &Values::scale);
  list.Switch(
      "Keep aspect", [this] { return layout.Get(element).preserveAspect; },
      [this](bool on) {
        Values values = layout.Get(element);
        values.preserveAspect = on;
        layout.Set(element, values);
      });
}

// ---- the script app

std::string ReskinLoader::Address(const std::string& method) const {
  std::string app = Preferences::Shared().GetText(appKey);
  auto* network = GetController<NetworkManager>();
  // An address typed in on this device goes before the usual one.
  if (app.empty() && network) app = network->hosts.Url() + scriptApp;
  std::string about =
      game ? "&gameName=" + EscapeUrl(NameOf(game->Name())) + "&reskinVersion=" + EscapeUrl(version) : "";
  // With Reskin1 chosen for Brellow this ends in
  // "?methodName=getStorageUrl&gameName=Brellow&reskinVersion=Reskin1". The address itself
  // therefore must not bring a query of its own.
  return app + "?methodName=" + method + about;
}

void ReskinLoader::Ask(const std::string& method, Answered answered) {
  auto call = std::make_shared<Http::Call>();
  *call = Http::Shared().Send({.url = Address(method), .timeout = timeLimit, .maxBytes = 1 << 20},
                              WhileAlive(this, [=, this](const HttpAnswer& answer) {
                                // The call leaves the set whether it succeeded or not, because
                                // CoLoad waits for the set to be empty. A failed one is logged and
                                // its handler isn't run.
                                asking.erase(*call);
                                if (answer.IsSuccess()) return answered(Trim(answer.body));
                                MQLogger::LogWarning(fmt::format("the script app doesn't answer {}: {} {}", method,
                                                                 answer.status, answer.error));
                              }));
  asking.insert(*call);
}

void ReskinLoader::StopAsking() {
  // The set is emptied before the calls are cancelled, so the loop runs over its own copy.
  for (Http::Call call : std::exchange(asking, {})) Http::Shared().Cancel(call);
}

// A failed answer keeps the former address. A folder of this machine counts only when it is typed in here.
void ReskinLoader::AskForStorage() {
  Ask("getStorageUrl", [this](const std::string& address) {
    if (address.starts_with("http")) storage = address;
    Need<DebugPanel>()->Say("Storage: " + storage);
  });
}

void ReskinLoader::SaveLayout() {
  std::string token = SecureStorage::Shared().Get(tokenKey);
  if (token.empty()) return Need<DebugPanel>()->Say("Saving needs a token");
  if (!Begin()) return;
  // This call isn't put into `asking`, so taking the look off or leaving the game doesn't cancel a
  // save under way.
  Http::Shared().Send({.url = Address("saveRectTransforms") + "&rectTransforms=" + EscapeUrl(layout.GetJson()),
                       .headers = {{"Authorization", "Bearer " + token}},
                       .once = true,
                       .timeout = timeLimit},
                      WhileAlive(this, [this](const HttpAnswer& answer) {
                        Need<DebugPanel>()->Say(
                            answer.IsSuccess() ? "The layout is saved"
                                               : "The layout is not saved: " +
                                                     (answer.status ? std::to_string(answer.status) : answer.error));
                      }));
}

// ---- the game

bool ReskinLoader::Begin() {
  slots::SlotGame* slot = SlotOnScreen();
  if (slot && slot == game) return true;
  auto* found = slot ? slot->GetBelow<slots::SlotView>() : nullptr;
  // A slot whose view or config isn't there yet counts as not open, and what the loader held
  // before stays as it is.
  if (!found || !found->Config()) return false;
  Leave();
  // Without this, the next OnFrame would take the slot for a new one and leave it at once.
  lastGame = slot;
  game = slot;
  view = found;
  // Made after Leave, because what stands on the screen now becomes the default.
  layout = ReskinLayout(*game->Host(), elements);
  return true;
}

// The game arranges itself anew, so what was moved goes back before, and the layout's places for this form come after.
void ReskinLoader::OnTurned() {
  if (std::exchange(isPortrait, Display::Shared().IsPortrait()) == Display::Shared().IsPortrait() || !game) return;
  // Taken before SetDefaults, which puts the parts back and forgets the loaded text. It holds the
  // places of both orientations, so changes made in one survive a turn to the other and back.
  std::string now = layout.GetJson();
  layout.SetDefaults();
  layout = {};
  World::Current().Later(WhileAlive(this, [this, now] {
    // The game may have closed between the turn and this moment.
    if (!game) return;
    layout = ReskinLayout(*game->Host(), elements, now);
    layout.SetReskin();
  }));
}

void ReskinLoader::Leave() {
  // CoLoad reads `dress` while it waits for files, so it has to stop before TakeOff deletes it.
  // TakeOff doesn't stop it by itself, because CoLoad calls TakeOff too.
  loading.Stop();
  TakeOff();
  game = nullptr;
  view = nullptr;
  layout = {};
}

void ReskinLoader::TakeOff() {
  // Questions go first: a late answer would set the layout or the animation flag again after they
  // were cleared.
  StopAsking();
  dress.reset();
  layout.SetDefaults();
  slots::FullAnimationsOverride().reset();
}

void ReskinLoader::Reset() {
  if (!game) return;
  loading.Stop();
  TakeOff();
  PlayMusicAnew();
}

void ReskinLoader::PlayMusicAnew() {
  // The names of the sounds have changed, so music that is already playing has to start again to
  // be heard in the new look.
  view->StopBackgroundMusic();
  if (auto* sounds = game->GetBelow<services::AudioSubManager>()) sounds->RefreshAudioTracks();
  view->PlayBackgroundMusic();
}

void ReskinLoader::OnFrame() {
  if (!IsOn(isOnKey)) return;
  slots::SlotGame* now = SlotOnScreen();
  if (std::exchange(lastGame, now) != now) {
    Leave();
    // Set only with a slot on the screen and renewed with each change of game, so `now` isn't null
    // where isDue is checked below.
    isDue = now && IsOn(atStartKey);
  }
  if (isDue && !now->IsBusy()) {  // a play that was left unfinished comes first
    // Cleared before loading, so a load that is refused isn't tried again in each frame.
    isDue = false;
    Load(version);
  }
}

void ReskinLoader::Load(const std::string& reskin) {
  if (IsLoading()) return;
  // Begin comes before the next check, since it is what sets `game`.
  if (!Begin()) return Need<DebugPanel>()->Say("No slot is open");
  if (game->IsBusy()) return Need<DebugPanel>()->Say("A play is under way");
  loading = CoLoad(reskin);
}

// The name is taken by value: the routine goes on after Load has returned, when a reference might
// point to nothing.
Routine ReskinLoader::CoLoad(std::string reskin) {
  // Address sends the version along, so it is set before the first question.
  version = reskin;
  Need<DebugPanel>()->Close();
  Cover cover;
  TakeOff();
  view->StopBackgroundMusic();
  // One limit for questions and files together: if the answers take 10 seconds, 50 are left for
  // the files.
  double end = Time().real + timeout;
  Ask("getRectTransforms", [this](const std::string& answer) {
    layout.SetLoadedRectTransforms(answer);
    layout.SetReskin();
  });
  Ask("getUseFullAnimations", [](const std::string& answer) {
    // The answer may come as true, True or "true" in quotes. Any other text leaves the choice to
    // the game.
    std::string flag = Lower(Replace(answer, "\"", ""));
    if (flag == "true" || flag == "false") slots::FullAnimationsOverride() = flag == "true";
  });
  std::string own = Preferences::Shared().GetText(storageKey);
  if (own.empty()) AskForStorage();
  co_await Until([this, end] { return asking.empty() || Time().real > end; });
  StopAsking();

  // Read after the wait, since the answer to AskForStorage may have changed `storage`. With no
  // address at all, layout and animation flag still apply and no files are fetched.
  std::string base = own.empty() ? storage : own;
  if (!base.empty()) {
    dress =
        std::make_unique<GameReskin>(game->Host(), view->Config(), base + "/" + NameOf(game->Name()) + "/" + reskin);
    dress->Want(backgrounds);
    // When time runs out, the files that have arrived are put on and the others stay as the game
    // has them.
    co_await Until([this, end] { return dress->HasAll() || Time().real > end; });
    int files = dress->PutOn();
    Need<DebugPanel>()->Say(fmt::format("{}: {} files from {}", reskin, files, base));
  }
  PlayMusicAnew();
}

}  // namespace features::developer
