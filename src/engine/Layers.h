#pragma once
// The layers from the ground up. A layer may use the names of every layer below it, and includes only those.
namespace engine {}
namespace core {
using namespace engine;
}
namespace api {
using namespace core;
using namespace engine;
}  // namespace api
namespace models {
using namespace api;
using namespace core;
using namespace engine;
}  // namespace models
namespace services {
using namespace models;
using namespace api;
using namespace core;
using namespace engine;
}  // namespace services
namespace shell {
using namespace services;
using namespace models;
using namespace api;
using namespace core;
using namespace engine;
}  // namespace shell
namespace play {
using namespace shell;
using namespace services;
using namespace models;
using namespace api;
using namespace core;
using namespace engine;
}  // namespace play
namespace slots {
using namespace play;
using namespace shell;
using namespace services;
using namespace models;
using namespace api;
using namespace core;
using namespace engine;
}  // namespace slots
namespace lobby {
using namespace play;
using namespace shell;
using namespace services;
using namespace models;
using namespace api;
using namespace core;
using namespace engine;
}  // namespace lobby
