#pragma once

namespace core {

struct LoginEvent {};  // somebody signed in or registered

}  // namespace core
