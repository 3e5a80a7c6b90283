// The client.
//   marquell [PLACE]                      opens the lobby, or a place by its name
//   marquell play [--scene NAME] [LINK]   starts a casino on this machine and opens the client to it, or a link's place
//   marquell play [--scene NAME] [LINK] FOLDER   plays a short round by itself, or follows the link: pictures tell
//   marquell look PLACE FILE.png [...]    draws one place into a picture, or lists what it is made of (see ./look)
#include <fmt/format.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <regex>
#include <sstream>
#include <thread>

#include "api/requests/ServiceRequests.h"
#include "api/requests/SignInRequests.h"
#include "app/PhoneMessage.h"
#include "app/PhoneSizes.h"
#include "app/ShortRound.h"
#include "app/Window.h"
#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/remote/AbstractRemoteConfigService.h"
#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/device/AppLifecycle.h"
#include "engine/device/DeepLink.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/scene/Template.h"
#include "engine/sound/Mixer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Preview.h"
#include "engine/ui/Touch.h"
#include "models/GameData.h"
#include "services/popups/IPopupManager.h"
#include "shell/pages/PageNavigator.h"
#include "standin/Answers.h"
#include "standin/Casino.h"
#include "standin/Market.h"

using namespace engine;

namespace {

int Fail(const std::string& text) {
  std::fprintf(stderr, "%s\n", text.c_str());
  return 1;
}

// Each picture shows a client that was never used before, and leaves no trace.
struct FreshData {
  std::filesystem::path folder = BuildFolder() / "look" / std::to_string(getpid());
  FreshData() { setenv("MARQUELL_DATA", folder.c_str(), 1); }
  ~FreshData() {
    std::error_code error;
    std::filesystem::remove_all(folder, error);
  }
};

// They would lie over whatever is looked at. "hint/ui02" shows one.
void LeaveHintsOut() { Preferences::Shared().Set("Tutorial", 0); }

std::vector<int> Numbers(const std::string& list) {
  std::vector<int> numbers;
  std::stringstream in(list);
  for (std::string one; std::getline(in, one, ',');) numbers.push_back(std::atoi(one.c_str()));
  std::ranges::sort(numbers);
  return numbers;
}

// The settings that the casino on this machine would send. Nobody is there to send pictures: the client's own serve.
class LocalSettings : public core::AbstractRemoteConfigService {
 public:
  LocalSettings() : AbstractRemoteConfigService(core::RemoteConfigServiceType::Default) {
    answers.LoadFolder(ProjectHome() / "standin/answers");
  }
  void Init() override { RemoteValuesReceived.Raise(); }
  void UpdateRemoteValues() override {}
  std::optional<std::string> Find(const std::string& key) const override {
    static const std::regex picture(R"re(\{\{baseUrl\}\}/pictures/([^"]*)\.png)re");
    const Json* value = answers.Config().Find(key);
    if (!value) return {};
    return std::regex_replace(value->IsText() ? value->Text() : value->Write(), picture, "$1");
  }

 private:
  standin::Answers answers;
};
const Component::Known<LocalSettings> settings;

// A picture needs no casino: the lobby is filled with the tiles that the one on this machine would send.
void FillLobby() {
  using namespace models;
  auto tell = [](const Route& route, const Json& body) {
    auto request = Make(GET, route);
    GameData::Instance().OnResponseReceived(ReqEvtArgs(request->route, 200, body.Write()), request);
  };
  Json tiles = standin::Answers::Fill(
      standin::ReadJsonFile(ProjectHome() / "standin/answers/lobby.json")["GET /api/v2/lobby/tiles"],
      [](std::string_view name) { return Default<standin::Market>().Text(name.substr(name.find(' ') + 1)); });
  Json games = Json::List();
  for (const Json& tile : tiles["list"].Items()) {
    const core::Game& game = core::GameOf(tile["type"].Text());
    bool isThere = game && !game.isAnnounced;
    games.Add(Json::Object({{"name", tile["type"]}, {"locked", !isThere}}));
  }
  tell(ServiceRequests::tiles, tiles);
  tell(ServiceRequests::lobby, Json::Object({{"games", games}}));
  tell(SignInRequests::authentication, Json::Object({{"remoteService", "default"}}));
}

constexpr int untilThere = 40;  // frames: pictures are read when they would first show, and come softly

void Pass(app::Window& window, int frames, int drawn = untilThere) {
  if (!std::getenv("MARQUELL_SERVER")) return window.Frames(frames, drawn);
  for (; frames > 0; --frames) {  // a casino answers in its own time
    window.Frames(1, frames <= untilThere);
    std::this_thread::sleep_for(std::chrono::milliseconds(16));
  }
}

// Only the last frames are drawn. What stands there from the beginning a player has seen by then.
void ReadPictures() {
  for (Object* root : World::Current().Roots())
    for (Image* one : root->GetAllBelow<Image>())
      if (one->GetPicture()) one->GetPicture()->Load();
}

// To and fro, from the top down.
void Rub(app::Window& window, const Object& what) {
  Vec2 middle = what.WorldCenter(), half = what.Size() / 2.2f;
  Touch::Current().Press(middle - half);
  for (float down = -1; down <= 1; down += 0.25f)
    for (float across : {-1.0f, 1.0f}) {
      Touch::Current().Move(middle + half * Vec2{across, down});
      Pass(window, 1);
    }
  Touch::Current().Release(middle + half);
}

// Takes an option and its value out of the words; empty where it isn't among them.
std::string Take(std::vector<std::string>& words, std::string_view name) {
  auto found = std::ranges::find(words, name);
  if (found == words.end() || found + 1 == words.end()) return {};
  std::string value = found[1];
  words.erase(found, found + 2);
  return value;
}

// A casino on this machine that the client shall ask: the usual one, that of another market, or one with a scene.
void OpenCasino(std::optional<standin::Casino>& casino, const std::string& scene, const std::string& balance) {
  standin::Options options;
  options.scene = scene;
  options.demo = balance.empty();
  if (!options.demo) {
    // The casino counts in the first market's money, and so much of another's is one of it.
    Json market;
    if (!scene.empty()) market = standin::ReadJsonFile(options.answers / "scenes" / (scene + ".json"))["$market"];
    options.balance = Json(Decimal::Parse(balance).value_or(0).DividedBy(market["worth"].Int(1), 2)).Text();
  }
  casino.emplace(options);
  setenv("MARQUELL_SERVER", casino->BaseUrl().c_str(), 1);
}

// Of the object at this path; without one of the page or popup that was asked for, else of everything.
int PrintTree(const std::string& place, const std::string& path) {
  std::vector<Object*> shown = World::Current().Roots();
  const Component* part = nullptr;
  if (place.starts_with("page/"))
    part = dynamic_cast<Component*>(core::NeedController<shell::PageNavigator>()->CurrentPage());
  if (place.starts_with("popup/"))
    part = dynamic_cast<Component*>(core::NeedController<services::IPopupManager>()->CurrentPopup());
  if (part) shown = {part->Host()};
  if (!path.empty()) shown = {World::Current().At(path)};
  for (const Object* one : shown) {
    if (!one) return Fail("Nothing stands at " + path);
    std::printf("%s", Template::Tell(*one).c_str());
  }
  return 0;
}

// What ./look was asked for.
struct Order {
  std::string place, file;
  Vec2 size{1280, 720};
  std::vector<int> frames;
  std::vector<std::string> taps;
  bool isMeasured = false, isHeard = false, isTree = false;
};

// Nothing when it can't be understood: that has been said.
std::optional<Order> ReadOrder(std::vector<std::string> words) {
  Order order;
  order.isMeasured = std::erase(words, "--small") > 0;
  order.isHeard = std::erase(words, "--heard") > 0;
  order.isTree = std::erase(words, "--tree") > 0;
  if (words.size() == 1 && words[0].starts_with("sounds/")) words.emplace_back();  // those are only listed
  if (order.isTree && (words.size() == 1 || words[1].starts_with("--"))) words.insert(words.begin() + 1, "");
  if (words.size() < 2) {
    Fail("marquell look PLACE FILE.png [OPTION...]: ./look lists them");
    return {};
  }
  order.place = words[0];
  order.file = words[1];
  for (size_t i = 2; i < words.size(); i += 2) {
    std::string name = words[i], value = i + 1 < words.size() ? words[i + 1] : "";
    int width = 0, height = 0;
    if (name == "--size" && std::sscanf(value.c_str(), "%dx%d", &width, &height) == 2 && width > 0 && height > 0)
      order.size = {static_cast<float>(width), static_cast<float>(height)};
    else if (name == "--frames" && std::atoi(value.c_str()) > 0) order.frames = Numbers(value);
    else if (name == "--tap") order.taps = Split(value, ",");
    else if (!name.starts_with("--") || !Preview::Set(name.substr(2), value)) {
      Fail("Nothing takes " + name + " " + value);
      return {};
    }
  }
  if (order.frames.empty()) order.frames = {60};
  return order;
}

// What the start of the client would have brought, and the casino would have told.
void StandInForTheStart() {
  FillLobby();
  Template("shell/Sounds").Build(nullptr)->SurviveSceneLoads();
  Json settings = *Json::Parse(
      R"({"components": [{"is": "LocalSettings"}, {"is": "RemoteConfig", "defaultService": ":LocalSettings"},
                         {"is": "BigWinRemoteConfig", "config": "slots/bigWin"}]})");
  Template::FromJson(settings).Build(nullptr)->SurviveSceneLoads();
}

bool SavePicture(app::Window& window, const Order& order, const std::string& what = {}) {
  std::string file = what.empty() ? order.file : order.file.substr(0, order.file.rfind(".png")) + "-" + what + ".png";
  if (!window.Save(file)) {
    Fail("Can't write " + file);
    return false;
  }
  if (order.isMeasured)
    for (const std::string& line : app::TooSmallOnAPhone()) std::printf("%s\n", line.c_str());
  return true;
}

// Places of the main scene: the client starts once and goes from one to the next.
int LookAround(app::Window& window, const Order& order, const std::vector<std::string>& places,
               const bool& isInMainScene) {
  for (int waited = 0; !isInMainScene && waited < 6000; ++waited) Pass(window, 1);
  for (const std::string& place : places) {
    bool isFirst = &place == &places[0];
    if (!isFirst && !Preview::Open(place)) return Fail("There is no \"" + place + "\"");
    Pass(window, order.frames[0] + (isFirst ? 60 : 0));
    std::printf("%s\n", place.c_str());
    std::string name = place;
    std::ranges::replace(name, '/', '-');
    if (!SavePicture(window, order, name)) return 1;
  }
  return 0;
}

// One step of --tap: types, rubs or taps. False where nothing stands at its path.
bool Do(app::Window& window, const std::string& step) {
  if (step.starts_with("=")) {
    Touch::Current().Type(step.substr(1));
    return true;
  }
  bool rubs = step.starts_with("~");
  const Object* meant = World::Current().At(step.substr(rubs));
  if (!meant) return false;
  if (rubs) Rub(window, *meant);
  else Touch::Current().Tap(meant);
  return true;
}

// A picture after each number of frames, and a step of --tap after each picture.
int Film(app::Window& window, const Order& order) {
  auto next = order.taps.begin();
  int shown = 0;
  for (int frame : order.frames) {
    if (shown && next != order.taps.end() && !Do(window, *next++)) return Fail("Nothing stands at " + *--next);
    Pass(window, frame - shown, shown && order.taps.empty() ? 4 : untilThere);
    shown = frame;
    if (AppLifecycle::Shared().IsQuitting()) return Fail(fmt::format("Ended before frame {}", frame));
    if (!SavePicture(window, order, order.frames.size() > 1 ? fmt::format("{:04}", frame) : "")) return 1;
  }
  return 0;
}

int Look(std::vector<std::string> words) {
  FreshData data;
  LeaveHintsOut();
  std::optional<standin::Casino> casino;
  const std::string scene = Take(words, "--scene"), balance = Take(words, "--balance");
  if (!scene.empty() || !balance.empty()) OpenCasino(casino, scene, balance);
  if (std::ranges::count(words, "--tree")) Template::KeepOrigins();
  std::optional<Order> order = ReadOrder(std::move(words));
  if (!order) return 1;
  app::Window window(order->size);
  if (!std::getenv("MARQUELL_SERVER")) StandInForTheStart();  // with a casino the client starts as always
  Mixer::Shared().Started.Subscribe(&World::Current(), [isHeard = order->isHeard](const AudioSource& audio) {
    if (isHeard) std::printf("%7.2f s  %s\n", Time().real, audio.clip.Name().c_str());
  });
  bool isInMainScene = false;
  World::Current().SceneLoaded.Subscribe(&World::Current(),
                                         [&](const std::string& scene) { isInMainScene |= scene == "MainScene"; });
  std::vector<std::string> places = Split(order->place, ",");
  const bool isWholeStart = places[0] == "MainScene" && std::getenv("MARQUELL_SERVER");
  if (isWholeStart) places[0] = "LoadingScene";  // which signs in, and leads there
  if (!Preview::Open(places[0])) return Fail("There is no scene, template, page, popup or game \"" + places[0] + "\"");
  if (order->file.empty() && !order->isTree) return 0;
  if (places.size() > 1) return LookAround(window, *order, places, isInMainScene);
  for (int waited = 0; waited < 6000 && !(Preview::IsOpen() && (isInMainScene || !isWholeStart)); ++waited)
    Pass(window, 1);
  if (order->isTree) {
    Pass(window, order->frames[0]);
    return PrintTree(order->place, order->file);
  }
  ReadPictures();
  return Film(window, *order);
}

// Whoever plays looks at the window: his phone shows there what it receives. The terminal says it, too.
void ReceiveText(const std::string& text) {
  if (!text.empty()) std::printf("To your phone: %s\n", text.c_str());
  std::fflush(stdout);
  World::Current().Later([text] {
    static Ref<app::PhoneMessage> phone;
    if (text.empty()) return phone ? phone->Leave() : void();  // he has typed the code
    if (!phone) {
      Object* screen = Template("app/PhoneMessage").Build(nullptr);
      screen->SurviveSceneLoads();
      phone = screen->GetBelow<app::PhoneMessage>();
    }
    phone->Show(text);
  });
}

int Play(std::vector<std::string> words) {
  standin::Options options;
  bool followsLink = false;
  if (words.size() > 1 && words[0] == "--scene") {
    options.scene = words[1];
    words.erase(words.begin(), words.begin() + 2);
  }
  if (!words.empty() && words[0].starts_with("marquell:")) {
    DeepLink::Shared().address = words[0];
    words.erase(words.begin());
    followsLink = true;
  }
  if (words.size() > 1 || (!words.empty() && words[0].starts_with("-"))) return Fail("./play takes no " + words[0]);
  options.demo = false;  // with a balance of his own
  options.seed = static_cast<uint64_t>(std::chrono::system_clock::now().time_since_epoch().count());
  options.text = ReceiveText;
  // A scene begins as it says each time, and who plays by himself leaves no trace.
  if (options.scene.empty() && words.empty()) options.memory = UserFolder() / "casino.json";
  app::Window window;  // before the casino, which writes to the phone in it
  standin::Casino casino(options);
  setenv("MARQUELL_SERVER", casino.BaseUrl().c_str(), 1);
  if (!Preview::Open("LoadingScene")) return Fail("There is no first scene");
  if (words.empty()) {
    window.Run();
    return 0;
  }

  LeaveHintsOut();
  std::filesystem::path folder = words[0];
  std::filesystem::create_directories(folder);
  Object* player = Object::New("ShortRound", nullptr);
  player->SurviveSceneLoads();
  auto* round = player->Add<app::ShortRound>();
  round->save = [&](const std::string& name) { return window.Save((folder / (name + ".png")).string()); };
  round->spins = {{"a line won", [&] { casino.Force("brellow", "line-win"); }}, {"a spin", {}}, {"another spin", {}}};
  round->followsLink = followsLink;
  Ref<app::ShortRound> playing = round;
  window.Run();
  bool done = playing && playing->IsDone();
  std::printf("%s Pictures: %s\n", done ? "Played through." : "Not played through.", folder.c_str());
  return done ? 0 : 1;
}

}  // namespace

int main(int count, char** values) {
  std::vector<std::string> words(values + 1, values + count);
  if (const char* casino = std::getenv("MARQUELL_SERVER"); casino && !*casino) unsetenv("MARQUELL_SERVER");
  if (!words.empty() && words[0] != "play") AddAssetFolder(ProjectHome() / "tests/assets");  // the gallery
  try {
    if (!words.empty() && words[0] == "look") return Look({words.begin() + 1, words.end()});
    if (!words.empty() && words[0] == "play") return Play({words.begin() + 1, words.end()});
    app::Window window;
    std::string place = words.empty() ? "LoadingScene" : words[0];
    if (!Preview::Open(place)) return Fail("There is no \"" + place + "\"");
    window.Run();
    return 0;
  } catch (const std::exception& failure) {
    return Fail(failure.what());
  }
}
