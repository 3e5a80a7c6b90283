#pragma once

namespace shell {

// A page or sub-page that "back" leads a step back in, such as from a code to the number that it was sent to.
class IStepBack {
 public:
  virtual ~IStepBack() = default;
  virtual bool StepBack() = 0;  // false: there is none, "back" leaves it
};

}  // namespace shell
