#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "games/travessin/Audio.h"
#include "games/travessin/FeatureFx.h"
#include "play/interfaces/GamePageInterfaces.h"

// What a player may find out by himself at the fair. None of it touches the game or its money.
namespace games::travessin {

class Toy : public Component {
 public:
  virtual void Clear() = 0;  // all stands as it did at first

 protected:
  void Count(const char* secret) const;  // players who found it
  TravessinAudio& Audio() const;
  std::optional<float> Collected();  // of the game's jackpot, if it has one

 private:
  Ref<play::ICollectableJackpot> jackpot;
};

// Two bunches of balloons. A tap lets one go, which can be popped. Every tenth is a golden one with a key for the door,
// and with every fifteenth the whole bunch flies away.
class TravessinBalloonsEasterEgg : public Toy {
 public:
  enum class TapResult { Ignored, Balloon, Golden, Bunch };
  struct Tap {
    TapResult result;
    bool goldenDue;  // the next tap owes the player a golden one
  };
  static Tap ResolveTap(int counted, bool goldenDue, bool limitReached);

  void OnStart() override;
  void OnFrame() override;
  void Clear() override;

 private:
  struct Bunch {
    Ref<Button> zone = field("zone");
    Ref<Object> picture = field("picture"), door = field("door");
    float upright = field("upright", 12.0f);  // it turns to this angle as it rises
    int counted = 0;
    bool goldenDue = false, isAway = false;
  };
  void Release(size_t bunch);
  Routine CoFlyBunch(size_t bunch);
  void Fly(Object* balloon);
  void Pop(Object* balloon, size_t bunch, bool isGolden);
  Routine CoDropKey(Ref<Object> key, Ref<Object> door);
  void Burst(Vec2 place, bool isGolden) { bursts->Play(isGolden ? goldenBurst : popBurst, place); }

  std::vector<Bunch> bunches = field("bunches");
  Template balloon = field("balloon"), key = field("key"), popBurst = field("popBurst"),
           goldenBurst = field("goldenBurst");
  std::vector<std::string> pictures = field("pictures");
  std::string golden = field("golden");
  std::vector<Ref<Object>> flying;  // keys too
  std::optional<TravessinBurstPool> bursts;
  int balloons = 0;
  double lastTap = -1;
};

class TravessinSignPianoEasterEgg;

class TravessinSignPianoKey : public Component, public IPointerDown, public IPointerEnter {
 public:
  void OnPointerDown(PointerEvent&) override;
  void OnPointerEnter(PointerEvent&) override;
  Ref<TravessinSignPianoEasterEgg> Owner;
  int Index = 0;
};

// The letters of the lit sign are keys of a little piano: each has its note, and all in their order play a tune. As
// many of them shine as the jackpot of the game has filled. The word is that of the player's language.
class TravessinSignPianoEasterEgg : public Toy {
 public:
  void OnStart() override;
  void OnFrame() override;
  void Clear() override;
  void OnKey(int key);

  bool IsSliding = false;  // a finger goes over them

 private:
  struct Sounding {
    std::string layer;
    int key;
    double since;
    float volume;
  };
  void Spell();  // the word anew
  void Arrange();
  void PlayNote(int key);
  void Flash(int key);
  Routine CoWave();  // over all letters, also with each win
  Routine CoMelody();

  std::string word = field("word");  // its term
  Template letter = field("letter");
  float step = field("step", 72.0f);
  std::vector<Ref<Object>> letters;
  std::vector<Sounding> voices;
  Vec2 arranged;
  int nextKey = 0;
  double lastKeyTime = -10;
  float shown = -1;  // of the jackpot
  bool isMelodyPlaying = false;
};

}  // namespace games::travessin
