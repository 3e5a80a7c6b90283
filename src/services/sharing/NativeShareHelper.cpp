#include "services/sharing/NativeShareHelper.h"

#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/device/Clipboard.h"
#include "services/popups/ShowPopup.h"

namespace services {

void NativeShareHelper::Share(const NativeShareModel& model) {
  if (auto* sheet = FindController<IShareSheet>()) return sheet->Open(model);
  WriteClipboard(model.text);
  const bool hasPicture = !model.imageFilePath.empty();
  IPopup* popup =
      ShowPopup(PopupData::Universal, "TextCopied", hasPicture ? "SharedWithPicture" : "SharedText", {"Close"});
  if (popup && hasPicture) popup->UpdateMainText(Format(Term("SharedWithPicture"), model.imageFilePath));
  MQLogger::Log("Copied to share it: " + model.text +
                (model.imageFilePath.empty() ? "" : "; the picture is " + model.imageFilePath));
}

std::string NativeShareHelper::WithLink(const std::string& text) {
  auto link = Localization::Instance().FindTranslation("ShareURL");
  return link ? text + " " + *link : text;
}

}  // namespace services
