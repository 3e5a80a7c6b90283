#include "core/phone/Phone.h"

#include "engine/device/DeviceFacts.h"
#include "engine/device/PickFile.h"
#include "engine/files/Files.h"

namespace core {
namespace {

std::unique_ptr<Phone>& Place() {
  static auto& place = *new std::unique_ptr<Phone>;
  return place;
}

}  // namespace

Phone& Phone::Current() {
  static Phone& none = *new Phone;
  return Place() ? *Place() : none;
}

void Phone::Use(std::unique_ptr<Phone> phone) { Place() = std::move(phone); }

bool Phone::PickImage(std::function<void(const std::filesystem::path& file)> done) {
  return PickFile("Marquell", std::move(done));
}

std::string Phone::GetFingerprint() { return HashText(DeviceFacts::Instance().id); }

}  // namespace core
