#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "games/travessin/Audio.h"
#include "games/travessin/FeatureFx.h"
#include "play/interfaces/GamePageInterfaces.h"

// Things at the fair that a player may tap to find out what they do. None of them changes the game or its money.
namespace games::travessin {

class Toy : public Component {
 public:
  virtual void Clear() = 0;  // puts everything back as it was when the game opened

 protected:
  void Count(const char* secret) const;  // reports that the player has found this
  TravessinAudio& Audio() const;
  std::optional<float> Collected();  // how much of the game's jackpot is filled, if it has one

 private:
  Ref<play::ICollectableJackpot> jackpot;
};

// Two bunches of balloons. A tap lets one balloon go, and a tap on that one pops it. Every tenth balloon is golden and
// has a key for the door; with every fifteenth, the whole bunch flies away.
class TravessinBalloonsEasterEgg : public Toy {
 public:
  enum class TapResult { Ignored, Balloon, Golden, Bunch };
  struct Tap {
    TapResult result;
    bool goldenDue;  // true if the next balloon has to be a golden one
  };
  static Tap ResolveTap(int counted, bool goldenDue, bool limitReached);

  void OnStart() override;
  void OnFrame() override;
  void Clear() override;

 private:
  struct Bunch {
    Ref<Button> zone = field("zone");
    Ref<Object> picture = field("picture"), door = field("door");
    float upright = field("upright", 12.0f);  // the angle to which the bunch turns as it rises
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
  std::vector<Ref<Object>> flying;  // balloons and keys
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

// The letters of the lit sign are the keys of a little piano. Each plays a note, and all of them in their order play a
// tune. The fuller the jackpot of the game is, the more letters shine. The word is in the player's language.
class TravessinSignPianoEasterEgg : public Toy {
 public:
  void OnStart() override;
  void OnFrame() override;
  void Clear() override;
  void OnKey(int key);

  bool IsSliding = false;  // true while a finger moves over the letters

 private:
  struct Sounding {
    std::string layer;
    int key;
    double since;
    float volume;
  };
  void Spell();  // makes the letters of the word
  void Arrange();
  void PlayNote(int key);
  void Flash(int key);
  Routine CoWave();  // lights up one letter after the other
  Routine CoMelody();

  std::string word = field("word");  // the term of the word
  Template letter = field("letter");
  float step = field("step", 72.0f);
  std::vector<Ref<Object>> letters;
  std::vector<Sounding> voices;
  Vec2 arranged;
  int nextKey = 0;
  double lastKeyTime = -10;
  float shown = -1;  // how much of the jackpot the letters show
  bool isMelodyPlaying = false;
};

}  // namespace games::travessin
