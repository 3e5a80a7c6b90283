#pragma once
#include <string>

#include "engine/data/Field.h"
#include "services/popups/IPopup.h"

namespace services {

// What a player sends to friends. Without a picture the text goes alone.
struct NativeShareModel {
  std::string imageFilePath, subject, title, text;
};

// The terms it is made of: translate them, and fill in values, before the model is built.
struct NativeShareData {
  std::string fileLocalizationKey = field("fileLocalizationKey");
  std::string titleLocalizationKey = field("titleLocalizationKey");
  std::string subjectLocalizationKey = field("subjectLocalizationKey");
  std::string textLocalizationKey = field("textLocalizationKey");

  NativeShareModel GetModel() const {
    return {fileLocalizationKey, subjectLocalizationKey, titleLocalizationKey, textLocalizationKey};
  }
  static NativeShareModel GetModel(std::string imagePath, std::string title, std::string subject, std::string text) {
    return {std::move(imagePath), std::move(subject), std::move(title), std::move(text)};
  }
};

// The phone's share sheet; its platform registers one.
class IShareSheet {
 public:
  virtual ~IShareSheet() = default;
  virtual void Open(const NativeShareModel& model) = 0;
};

struct NativeShareHelper {
  // Without a share sheet the text goes to the clipboard and the picture to the player's own, as the popup says.
  static IPopup* Share(const NativeShareModel& model);
  // The text, and the address that leads friends to the casino, once its own texts name one ("ShareURL").
  static std::string WithLink(const std::string& text);
};

}  // namespace services
