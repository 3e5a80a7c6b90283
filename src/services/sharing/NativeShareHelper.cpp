#include "services/sharing/NativeShareHelper.h"

#include "core/ControllersManager.h"
#include "engine/device/Clipboard.h"

namespace services {

void NativeShareHelper::Share(const NativeShareModel& model) {
  if (auto* sheet = GetController<IShareSheet>()) return sheet->Open(model);
  WriteClipboard(model.text);
  MQLogger::Log("Copied to share it: " + model.text +
                (model.imageFilePath.empty() ? "" : "; the picture is " + model.imageFilePath));
}

}  // namespace services
