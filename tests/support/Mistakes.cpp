#include <gtest/gtest.h>

#include "engine/base/Log.h"

namespace {

// What the client calls a mistake of its own, such as a request without a whole path, fails the test that met it.
const int hears = engine::ListenToLog([](const engine::LogLine& line) {
  if (line.type == engine::LogType::Assert) ADD_FAILURE() << line.text << " (" << line.place << ")";
});

}  // namespace
