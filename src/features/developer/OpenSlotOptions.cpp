/*
 * Adds tools for the open game: dealing prepared packets play after play, finishing a play, and
 * saving its configuration or what its reels hold as JSON under the user's folder. While dealing
 * is on, each answered play makes DealNext take a packet from this game's rule and hand it to
 * GameDebugOptions, which prepares it for the following play. Offer shows nothing without an open
 * game, and the helpers below it build on there being one.
 */
#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "engine/data/Assets.h"
#include "engine/files/Files.h"
#include "features/developer/DebugPanel.h"
#include "features/developer/GameDebugOptions.h"
#include "features/developer/PacketSubstitutes.h"
#include "play/BetProxyController.h"
#include "play/page/GamePage.h"
#include "slots/game/SlotGame.h"
#include "slots/view/SlotView.h"

// More for the game on the screen: series of prepared answers, and what it knows, written to files.
namespace features::developer {
namespace {

class OpenSlotOptions : public Component, public IDebugOptions {
 public:
  void Offer(DebugList& list) override {
    play::GamePage* page = OpenGame();
    if (!page) return;
    list.Begin(NameOf(page->Name()) + ": more");
    if (Rule()) list.Switch("Prepared answers by chance", [this] { return isDealing; }, [this](bool on) { Deal(on); });
    list.Button("Finish the play", [this] { Finish(); });
    list.Button("Write its configuration", [this] { WriteConfiguration(); });
    list.Button("Write what it shows", [this] { WriteView(); });
  }

 private:
  // Needs an open game, as the page is used unchecked. Rule calls this too, so the condition holds
  // for it as well.
  static std::string Folder() { return GameOf(OpenGame()->Name()).id; }
  SubstitutionRule* Rule() {
    // The pointer leads into substitutes itself, not to a copy. The place in a running series is
    // kept inside the rule and so carries over from one call to the next.
    auto found = std::ranges::find(substitutes.Rules, Folder(), &SubstitutionRule::Game);
    return found == substitutes.Rules.end() ? nullptr : &*found;
  }

  void Deal(bool on) {
    isDealing = on;
    auto* game = dynamic_cast<play::BetGame*>(OpenGame()->Play().Game());
    if (!game) return;
    // Dropped in both cases: switching on twice would otherwise leave two subscriptions, and each
    // play would use up two packets.
    game->PlayAnswered.Drop(this);
    if (!on) return;
    game->PlayAnswered.Subscribe(this, [this](const Json&, bool) { DealNext(); });
    // The coming play needs its packet now, since the subscription acts only after a play has been
    // answered.
    DealNext();
  }
  void DealNext() {
    // OpenGame is asked first because Rule relies on it. With chances 0.2, 0.3 and a last variant,
    // a draw of 0.4 leaves 0.2 after the first and falls below 0 at the second, which is dealt;
    // 0.9 reaches the last. A variant of three packets is then dealt for three plays before the
    // next draw counts.
    if (OpenGame() && Rule()) Need<GameDebugOptions>()->Prepare(Rule()->GetVariant().GetPacket(), [] {});
  }

  // What the game sends once its player has seen what he won.
  void Finish() {
    if (!OpenGame()) return;
    // The member keeps hold of the proxy after this method returns, while the reply is still to
    // come.
    finishing = NeedController<play::BetProxyController>()->GetProxy(OpenGame()->Name());
    finishing->FinishGame(true, [this](bool done) {
      Need<DebugPanel>()->Say(done ? "The play is finished" : "The casino has refused it");
    });
  }

  void Write(const char* folder, const Json& data) {
    // One file for each game and folder, named by the game's id, so saving again writes to the
    // same place.
    auto file = UserFolder() / folder / (Folder() + ".json");
    std::filesystem::create_directories(file.parent_path());
    Need<DebugPanel>()->Say(WriteFile(file, data.Write(2)) ? "Saved to file: " + file.string() : "It can't be written");
  }
  void WriteConfiguration() {
    if (auto data = ReadDataFile("games/" + Folder() + "/game.json")) Write("configs", *data);
  }
  void WriteView() {
    auto* game = dynamic_cast<Component*>(OpenGame()->Play().Game());
    auto* view = game ? game->GetBelow<slots::SlotView>() : nullptr;
    if (!view || !view->DataStorage()) return Need<DebugPanel>()->Say("This game has no reels");
    const slots::SlotDataStorage& data = *view->DataStorage();
    // Without a play response the answer is written as an empty Json, and the other values are
    // saved all the same.
    Write("SlotView", Json::Object({{"price", data.Price()},
                                    {"win", data.Win()},
                                    {"cumulativeWin", data.CumulativeWin()},
                                    {"freeSpins", data.FsAmount()},
                                    {"jackpotId", data.JackpotId()},
                                    {"input", data.Input()},
                                    {"answer", data.PlayResponse() ? data.PlayResponse()->Output : Json()}}));
  }

  PacketSubstitutes substitutes = field("substitutes");
  bool isDealing = false;
  std::shared_ptr<play::IBetProxy> finishing;
};

const Component::Known<OpenSlotOptions> known;

}  // namespace
}  // namespace features::developer
