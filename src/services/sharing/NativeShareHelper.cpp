#include "services/sharing/NativeShareHelper.h"

#include <glib.h>

#include <cstdlib>
#include <filesystem>

#include "core/ControllersManager.h"
#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/device/Clipboard.h"
#include "services/popups/ShowPopup.h"

namespace services {
namespace {

// Where he looks for a picture to send. Our own folder is hidden there, and the next picture takes the place of this
// one.
std::string ToHisPictures(const std::string& picture) {
  if (picture.empty() || std::getenv("MARQUELL_DATA")) return picture;
  const char* folder = g_get_user_special_dir(G_USER_DIRECTORY_PICTURES);
  std::filesystem::path own = folder ? folder : g_get_home_dir();
  own /= "Marquell " + DateTime::Now().Text("yyyy-MM-dd HH-mm-ss") + ".png";
  std::error_code error;
  std::filesystem::create_directories(own.parent_path(), error);
  return std::filesystem::copy_file(picture, own, error) ? own.string() : picture;
}

}  // namespace

IPopup* NativeShareHelper::Share(const NativeShareModel& model) {
  if (auto* sheet = FindController<IShareSheet>()) return sheet->Open(model), nullptr;
  WriteClipboard(model.text);
  const std::string picture = ToHisPictures(model.imageFilePath);
  IPopup* popup =
      ShowPopup(PopupData::Universal, "TextCopied", picture.empty() ? "SharedText" : "SharedWithPicture", {"Close"});
  if (popup && !picture.empty()) popup->UpdateMainText(Format(Term("SharedWithPicture"), picture));
  MQLogger::Log("Copied to share it: " + model.text + (picture.empty() ? "" : "; the picture is " + picture));
  return popup;
}

std::string NativeShareHelper::WithLink(const std::string& text) {
  auto link = Localization::Instance().FindTranslation("ShareURL");
  return link ? text + " " + *link : text;
}

}  // namespace services
