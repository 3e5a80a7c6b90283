#pragma once
#include <string>

#include "app/Layers.h"
#include "core/Manager.h"

namespace app {

// The clipboard of the page that a web build stands in: the page hands its text over when asked.
class WebGLClipboardDataController : public Manager {
 public:
  virtual void StartAsyncUpdateClipboardValue() {}
  virtual void PutValueInClipboard(const std::string& text) {}
  void OnGetDataFromClipboard(const std::string& text);

  const std::string& LastClipboardValue() const { return lastClipboardValue; }
  Event<std::string> ClipboardValueUpdated;

  void OnCreate() override;

 private:
  std::string lastClipboardValue;
};

}  // namespace app
