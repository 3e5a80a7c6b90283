#pragma once
#include <array>
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Painter.h"
#include "engine/scene/World.h"

namespace engine {

class Canvas;
class Graphic;

// All screen canvases of the world, back to front: sizes them, draws them, and finds what lies under a finger.
class Stage : public Owner {
 public:
  static Stage& Current() { return World::Current().Service<Stage>(); }
  Stage();  // its canvases take their size from the display

  float Scale() const { return scale; }                       // pixels of a canvas unit
  Vec2 ToPlace(Vec2 pixels) const { return pixels / scale; }  // pixels counted from the lower left corner

  bool HasChanged() const { return drawn != Object::changes; }  // since the last drawing
  void Draw(Painter& painter);
  double FirstSeen(double since) const;  // when the player has first seen what came at that real time; now, if not yet
  // Loads what a hidden canvas will show, a part with each call. True when all is there, or when no screen is drawn.
  bool Preload(const Canvas* canvas);
  // A canvas as a picture of any size, also while it is switched off: what players share is set up on one
  // that never shows.
  Bitmap Capture(Canvas* canvas, Vec2 pixels);

  // The topmost that takes touches. While pictures of what has just opened are missing, the player still sees what was
  // there before: new objects take touches only once he can see them.
  Graphic* At(Vec2 place) const;

  void Add(Canvas* canvas);  // each tells itself
  void FitCanvases();

 private:
  // A canvas that is drawn as a whole: those of the screen, and those with an order of their own.
  struct Sheet {
    Canvas* canvas;
    std::array<int, 3> order;  // of its screen canvas, its own in there, and of its making
    float alpha = 1;           // of the groups above
    bool touch = true;
  };
  std::vector<Sheet> Sheets() const;  // back to front

  std::vector<Ref<Canvas>> canvases;
  float scale = 1;
  uint64_t drawn = 0;
  std::vector<Handle> shown;            // to the player, by the last drawing that was complete
  bool isBehind = false;                // a later one wasn't
  double behindFrom = 0, behindTo = 0;  // the last time, by the real clock
  std::unique_ptr<Painter> preloader;
};

}  // namespace engine
