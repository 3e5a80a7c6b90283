#pragma once
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"

namespace shell {

// A disc of sectors that turns until the chosen one stands under the pointer at its top. Unturned, the first sector
// stands there and the others follow clockwise. Its caller says where it ends. Wheels of games and of features are
// this one with other pictures.
//   {"is": "PrizeWheel", "disc": "Disc", "pointer": "Pointer", "light": "Light", "count": 16,
//    "sector": "slots/WheelSector"}
class PrizeWheel : public Component {
 public:
  void OnCreate() override;
  void OnDisable() override { Stop(); }

  int Count() const { return static_cast<int>(sectors.size()); }
  void SetCount(int sectors);                            // built anew, at rest
  Object* Sector(int index) const;                       // built from the template, and turned to its place
  void SetTexts(const std::vector<std::string>& texts);  // into the first text of each sector

  // Ends when the sector rests under the pointer, and its light has shown for a while. `isQuick`: one turn only, for a
  // prize that the player knows already.
  Routine CoSpin(int sector, bool isQuick = false);
  void Skip();  // it slows down sooner, and still ends at its sector
  void Stop();  // at once, where it is
  void Rest();  // stops, and turns back until the first sector is at the top

  Event<> Passed;  // a peg went by the pointer
  Event<> Landed;  // the sector is lit from now on

 private:
  void Follow();
  void Settle();
  float Angle(int sector) const { return step * static_cast<float>(sector); }
  float Turned() const { return way * disc->Rect().rotation; }  // less and less while it spins

  Ref<Object> disc = field("disc"), pointer = field("pointer");
  Ref<Component> light = field("light");  // over the sector at the top
  Template sector = field("sector");
  int count = field("count", 12);
  int turns = field("turns", 4);   // whole ones at least
  float way = field("way", 1.0f);  // -1: it spins anticlockwise
  float duration = field("duration", 4.6f), shown = field("shown", 1.6f);
  Curve ease = field("ease");
  float bend = field("bend", 22.0f);  // of the pointer when a peg goes by, in degrees

  std::vector<Ref<Object>> sectors;
  float step = 30;
  int peg = 0;                  // the last one that went by
  float turned = 0, speed = 0;  // degrees, and so many of them in a second
  bool isSkipping = false;
};

}  // namespace shell
