#include "shell/toppanel/InnerSubPage.h"

namespace shell {
namespace {
const Component::Known<InnerSubPage> known;
}
}  // namespace shell
