#pragma once
#include <chrono>
#include <limits>
#include <optional>
#include <string>

#include "app/Presence.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/scene/World.h"

union SDL_Event;
struct SDL_TouchFingerEvent;

namespace app {

// The window and the loop that drives the world: fingers, keys and what happens to the app go in, pictures come out.
// Runs the same without a display (SDL_VIDEODRIVER=offscreen).
class Window : public Owner {
 public:
  explicit Window(Vec2 pixels = {1280, 720});

  void Run(double seconds = std::numeric_limits<double>::infinity());  // or until the player quits
  // As fast as they go, each a sixtieth of a second to the world. Only the last ones can be drawn: most of the time
  // goes there.
  void Frames(int count, int drawn = std::numeric_limits<int>::max());
  bool Save(const std::string& file);  // what shows now, as PNG
  int drawn = 0;                       // frames that showed something new
  // As in `Run`: what opens shows when its pictures are there, and the world goes on until then; the first picture
  // stands while what comes next is practised. Without a player each frame shows all, however long it takes.
  bool hasPlayer = false;

 private:
  bool TakeEvents();  // whether there were any
  void TakeInput(const SDL_Event& event);
  void TakeMouse(const SDL_Event& event);
  void TakeFinger(uint32_t type, const SDL_TouchFingerEvent& event);
  void Turn(bool portrait);
  void ComeForward();
  void Step(double passed);
  static bool MayGoOn(double hiddenFor);
  void Draw();
  void PreloadGraphics();
  Vec2 PlaceOf(float x, float y) const;  // of a mouse or finger, in canvas units

  Screen screen;
  Painter painter;
  struct Finger {
    int64_t id = 0;
    Vec2 place;        // where it came down
    double since = 0;  // on the real clock
    bool hasMoved = false;
  };
  std::optional<Finger> finger;
  bool isForOthers = false;  // the last key that went down, as long as it is held
  Presence presence;
  bool isUnseen = false;   // this frame
  double frameBefore = 0;  // seconds
  std::optional<float> usualScale;
  int unsure = 0;  // pictures that are shown once more
  std::optional<std::chrono::steady_clock::time_point> incompleteSince;
  std::chrono::steady_clock::time_point drawnAt{};
};

}  // namespace app
