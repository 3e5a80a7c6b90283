#pragma once
#include <string>
#include <typeinfo>

namespace engine {

// "WheelView": without its rooms, and without what a template is made for. For logs, and for what data call by its class.
std::string TypeName(const std::type_info& type);

}  // namespace engine
