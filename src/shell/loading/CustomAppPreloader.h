#pragma once
#include <string>

#include "api/ReqEvtArgs.h"
#include "core/Manager.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"

namespace shell {

// The casino may name a picture for the start screen. It is asked for once a run, and shown from the next start on.
class CustomAppPreloader : public Manager {
 public:
  const std::string& ImageUrl() const { return imageUrl; }  // empty: the usual picture

  void OnCreate() override;
  void OnStart() override;

 private:
  void OnPlayerUpdated();
  void OnAnswer(const ReqEvtArgs& answer);
  std::string imageUrl;
};

// Puts it on the start screen.
class AppPreloaderImageSwapper : public Component {
 public:
  void OnStart() override;

 private:
  Ref<Image> image = field("image");
};

}  // namespace shell
