#pragma once

namespace core {

struct LogoutEvent {};

}  // namespace core
