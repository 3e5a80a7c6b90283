#pragma once
#include <string>

#include "engine/scene/Template.h"
#include "engine/scene/World.h"

// An object with the components that the JSON lists: BuildObject(R"([{"is": "LogSaver"}])").
inline engine::Object* BuildObject(const std::string& components) {
  auto json = engine::Json::Parse(R"({"name": "Test", "components": )" + components + "}");
  return engine::Template::FromJson(*json).Build(nullptr);
}
