/*
 * Raises an error entry that names the place it was logged from.
 */
#include "core/MQLogger.h"

#include <fmt/format.h>

namespace core {

void MQLogger::LogError(const std::string& text, std::source_location place) {
  std::string_view file = place.file_name();
  // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole name stays.
  file.remove_prefix(std::min(file.size(), file.rfind('/') + 1));
  Written.Raise(LogType::Error, fmt::format("DEV_ERROR: Class:{} Line:{} Method:{} {}", file, place.line(), place.function_name(), text));
}

}  // namespace core
