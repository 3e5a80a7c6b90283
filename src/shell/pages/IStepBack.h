#pragma once

namespace shell {

// Implemented by pages on which "back" can lead to an earlier step, such as from a code to the phone number.
class IStepBack {
 public:
  virtual ~IStepBack() = default;
  virtual bool StepBack() = 0;  // returns false if there is no earlier step, and "back" leaves the page
};

}  // namespace shell
