#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace shell {

// Light that runs round a circle of pictures while something is on its way: `shell/Spinner`. "auto": it runs whenever
// it is switched on.
class CircularAlphaAnimation : public Component {
 public:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override { Stop(); }
  void OnShown(bool isShown) override;

  void Show(bool animate);
  void Play();
  void Hide();
  void Stop();

 private:
  Routine Run();
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  std::vector<Ref<Image>> images = field("images");
  float fadeDuration = field("fadeDuration", 0.3f), interval = field("interval", 0.12f);
  bool isAutomatic = field("auto", false);
  bool isPlaying = false;  // it rests while nobody sees it
  Routine running;
};

}  // namespace shell
