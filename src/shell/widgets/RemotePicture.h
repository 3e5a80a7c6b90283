#pragma once
#include <functional>
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"

namespace shell {

// Loads a picture from the casino and shows it in the Image on its object. Until then, or if it fails, the image shows
// the picture of its template, or that of the theme if there is a "look". "failed": another picture for a failure;
// "waiting": an object that is visible meanwhile.
class RemotePicture : public Component {
 public:
  void OnCreate() override;
  void Show(const std::string& url, std::function<void(bool came)> done = {});  // "" shows the template's picture again
  void SetOwn(const std::string& picture);                                      // replaces the template's picture
  void SetGrey(bool on);
  Image* Picture() const { return Get<Image>(); }

 private:
  void Settle(PicturePtr picture);
  void OnTheme();
  std::string url = field("url"), failed = field("failed"), look = field("look");
  Ref<Object> waiting = field("waiting");
  PicturePtr own;
  float ownAlpha = 1;
  Tween fade;
  bool isCreated = false, hasFailed = false;
};

}  // namespace shell
