#pragma once
#include "engine/base/Math.h"

namespace engine {

// What motion may change in things that are drawn. Pictures, texts and groups implement what they have.
struct IFading {
  virtual ~IFading() = default;
  virtual float GetAlpha() const = 0;
  virtual void SetAlpha(float alpha) = 0;
};
struct IColored {
  virtual ~IColored() = default;
  virtual Color GetColor() const = 0;
  virtual void SetColor(Color color) = 0;
};
struct IPictured {
  virtual ~IPictured() = default;
  virtual void SetPictureName(std::string_view name) = 0;
};
struct IFilled {
  virtual ~IFilled() = default;
  virtual float GetFill() const = 0;
  virtual void SetFill(float part) = 0;
};

}  // namespace engine
