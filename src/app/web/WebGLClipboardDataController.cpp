/*
 * Keeps the page's clipboard text and raises it to subscribers; the first registered instance
 * outlives scene loads, and a later one destroys its own host.
 */
#include "app/web/WebGLClipboardDataController.h"

#include "core/ControllersManager.h"

namespace app {

const Component::Known<WebGLClipboardDataController> known;

void WebGLClipboardDataController::OnCreate() {
  if (GetController<WebGLClipboardDataController>() != this) return Host()->Destroy();
  Host()->SurviveSceneLoads();
}

void WebGLClipboardDataController::OnGetDataFromClipboard(const std::string& text) {
  lastClipboardValue = text;
  ClipboardValueUpdated.Raise(text);
}

}  // namespace app
