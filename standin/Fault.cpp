#include "standin/Fault.h"

namespace standin {

Fault Fault::Read(const engine::Json& json) {
  std::string line = json["line"].Text();
  return {.route = json["route"].Text("*"),
          .times = int(json["times"].Int(1)),
          .word = json["word"].Text(),
          .status = int(json["status"].Int()),
          .body = json["body"].IsObject() ? json["body"].Write() : json["body"].Text(),
          .delay = std::chrono::milliseconds(json["delay"].Int()),
          .line = line == "cut"       ? Line::Cut
                  : line == "silence" ? Line::Silence
                  : line == "dropped" ? Line::Dropped
                                      : Line::Whole,
          .bytes = size_t(json["bytes"].Int()),
          .lost = json["lost"].Bool()};
}

}  // namespace standin
