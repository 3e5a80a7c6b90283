#include "shell/pages/PageParameter.h"

namespace shell {

PageParameter::PageParameter(const Param& param) {
  if (auto* json = param.Find<Json>()) record = *json;
  else if (auto* text = param.Get<std::string>()) {
    record = Json::Parse(*text).value_or(Json());
    if (!record.IsObject()) type = Trim(*text);
  }
  if (!record.IsObject()) return;
  type = record["type"].Text();
  data = record["data"].Text();
}

}  // namespace shell
