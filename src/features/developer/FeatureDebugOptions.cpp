/*
 * Adds four groups to the debug list: battles, pinata, motion and lobby. Each group is a component
 * whose Offer hands the list labels together with functions that read and write the settings where
 * they live, so a change takes effect there without a copy to bring back. The battle buttons send
 * requests instead. The constants at the end tie the four classes to the names by which they are
 * known as components.
 */
#include <cstdlib>

#include "api/Asking.h"
#include "core/ControllersManager.h"
#include "core/market/InfoMQContainer.h"
#include "engine/motion/DrawPath.h"
#include "engine/scene/Component.h"
#include "features/battles/BattleController.h"
#include "features/battles/BattleRequests.h"
#include "features/developer/Developer.h"
#include "features/sparks/PinataDebugOptions.h"
#include "lobby/leaderboards/LeaderboardsManager.h"
#include "shell/debug/DebugList.h"

namespace features::developer {
namespace {

// Test servers let a tester end any battle by its number, and begin the battle of his present bid, whoever is missing.
class BattleOptions : public Component, public IDebugOptions {
 public:
  void Offer(DebugList& list) override {
    auto* battles = GetController<battles::BattleController>();
    // A loaded battle's Id replaces whatever was typed before. Without one the field keeps its
    // last text, at first 888.
    if (battles && battles->Battle()) number = std::to_string(battles->Battle()->Id);
    list.Begin("Battles");
    list.Field("Number", number);
    // The text is read at the tap, not when the list is filled. atoll takes the leading digits, so
    // "12ab" ends battle 12, and text without any gives 0.
    list.Button("End this battle", [this] { End(std::atoll(number.c_str())); }, true);
    list.Button("Confirm the present bid", Confirm, true);
  }

 private:
  static void End(long long battle) {
    Ask(Once(Make(GET, {"ResetBattle", "/api/v2/battles/reset_battle?battleId={0}", nowhere}, {battle})));
  }
  static void Confirm() {
    // The present bid has to be asked for first, because its id becomes part of the confirming
    // address. An id of 0 ends it here, and nothing is posted.
    Ask(battles::BattleRequests::GetCurrentBid(), [](const ReqEvtArgs& answer) {
      const long long bid = answer.parsedContent["id"].Int();
      if (bid) Ask(Make(POST, {"TestGoToBattle", "/api/v2/bids/test/{0}/confirm/true", nowhere}, {bid}));
    });
  }

  std::string number = "888";
};

class PinataOptions : public Component, public IDebugOptions {
 public:
  void Offer(DebugList& list) override {
    auto& pinata = sparks::PinataDebugOptions::Instance();
    auto number = [&](const char* label, float& value) {
      // Both functions hold a reference to the field of the shared instance, so they still work
      // after Offer has returned. Negative input is raised to 0: -2 is stored as 0, 1.5 as it is.
      list.Number(label, [&value] { return value; }, [&value](float written) { value = std::max(0.0f, written); });
    };
    list.Begin("Pinata");
    number("Push of a tap", pinata.Force);
    number("Vibration, how strong", pinata.Amplitude);
    number("Vibration, how fast", pinata.Frequency);
    list.Switch("Show where taps hit", [&] { return pinata.ShowsHits; }, [&](bool on) { pinata.ShowsHits = on; });
  }
};

class MotionOptions : public Component, public IDebugOptions {
 public:
  void Offer(DebugList& list) override {
    list.Begin("Motion");
    list.Switch("Show the paths of what flies", ArePathsShown, SetPathsShown);
  }
};

class LobbyOptions : public Component, public IDebugOptions {
 public:
  void Offer(DebugList& list) override {
    list.Begin("Lobby");
    // Without a leaderboards manager just this switch is left out; the next one comes all the
    // same.
    if (auto* wins = GetController<lobby::LeaderboardsManager>())
      list.Switch(
          "Sample wins", [wins] { return wins->UseTestDataForTickers(); },
          [wins](bool on) { wins->SetUseTestDataForTickers(on); });
    list.Switch("This device is slow", core::InfoMQContainer::LowLevelFPS, core::InfoMQContainer::SetLowLevelFPS);
  }
};

const Component::Known<MotionOptions> motionOptions("MotionDebugOptions");
const Component::Known<LobbyOptions> lobbyOptions("LobbyDebugOptions");
const Component::Known<BattleOptions> battleOptions("BattleDebugOptions");
const Component::Known<PinataOptions> pinataOptions("PinataDebugOptions");

}  // namespace
}  // namespace features::developer
