#pragma once
#include <functional>
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"

namespace shell {

// A picture from the casino: until it has come, or when it doesn't, the image shows what the template says. Beside an
// Image. "failed": a picture for when nothing came; left out: as before; "waiting": an object shown meanwhile.
class RemotePicture : public Component {
 public:
  void OnCreate() override;
  void Show(const std::string& url, std::function<void(bool came)> done = {});  // "" puts the own picture back
  void SetOwn(const std::string& picture);                                      // in place of what the template says
  void SetGrey(bool on);
  Image* Picture() const { return Get<Image>(); }

 private:
  void Settle(PicturePtr picture);
  std::string url = field("url"), failed = field("failed");
  Ref<Object> waiting = field("waiting");
  PicturePtr own;
  float ownAlpha = 1;
  Tween fade;
  bool isCreated = false;
};

}  // namespace shell
