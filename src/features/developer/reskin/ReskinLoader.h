#pragma once
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/device/Display.h"
#include "engine/scene/Component.h"
#include "features/developer/reskin/GameReskin.h"
#include "features/developer/reskin/ReskinLayout.h"

namespace slots {
class SlotGame;
class SlotView;
}  // namespace slots

namespace features::developer {

// Shows artists a new look on a working slot, without a build. Its files lie in a storage, or in a folder on this
// machine:
//
//   BASE/Brellow/Reskin1/Backgrounds/background.png      the images that Reskin.json names
//                        StaticSymbols/lion.png          as the game's own pictures are called
//                        Animated/lion/lion_win_1.png
//                        Audio/BRE_Winline.ogg
//
// Whatever isn't there stays as it was. A script app tells where the storage is and keeps the layout. Everything is off
// until somebody switches it on, and ends with the game.
class ReskinLoader : public Component, public IDebugOptions {
 public:
  void Offer(DebugList& list) override;
  void Load(const std::string& reskin);  // "Default", "Reskin1" to "Reskin5"
  void Reset();                          // the game's own look
  void SaveLayout();
  bool IsLoading() const { return loading.IsRunning(); }
  ReskinLayout& Layout() { return layout; }

  void OnCreate() override { Display::Shared().Changed.Subscribe(this, &ReskinLoader::OnTurned); }
  void OnFrame() override;
  void OnDestroy() override { TakeOff(); }

 private:
  void OfferLayout(DebugList& list);
  void OnTurned();
  bool Begin();  // with the slot on the screen
  void TakeOff();
  Routine CoLoad(std::string reskin);
  using Answered = std::function<void(const std::string& answer)>;
  void Ask(const std::string& method, Answered answered);
  void AskForStorage();
  void StopAsking();
  std::string Address(const std::string& method) const;
  void PlayMusicAnew();
  void Leave();

  std::vector<ReskinBackground> backgrounds = field("backgrounds");
  std::vector<ReskinElement> elements = field("elements");
  std::string scriptApp = field("scriptApp");  // the usual one; below the casino's address
  std::string storage;                         // as the script app says
  std::string version = "Default", element;    // the chosen ones
  std::set<Http::Call> asking;                 // questions that wait for their answer

  Ref<slots::SlotGame> game;
  Ref<slots::SlotView> view;
  ReskinLayout layout;
  bool isPortrait = Display::Shared().IsPortrait();
  std::unique_ptr<GameReskin> dress;
  Routine loading;
  slots::SlotGame* lastGame = nullptr;  // on the screen in the last frame; only compared
  bool isDue = false;                   // its look is to be loaded by itself
};

}  // namespace features::developer
