#pragma once
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "shell/widgets/ThemeFollower.h"

namespace shell {

// A text that other phones read: square modules in two colours. "image": left out: the own one; "margin": light modules
// around it.
class QrCodeGenerator : public ThemeFollower {
 public:
  void GenerateQrCode(const std::string& text);
  void ResetQrCode();

 protected:
  struct Modules {  // from the top
    int side = 0;
    std::vector<bool> dark;
    bool At(int x, int y) const { return x >= 0 && y >= 0 && x < side && y < side && dark[y * side + x]; }
    // In one of the three squares by which a phone finds the code.
    bool IsMarker(int x, int y) const {
      return (x < 7 && y < 7) || (x < 7 && y >= side - 7) || (x >= side - 7 && y < 7);
    }
  };
  virtual Bitmap Draw(const Modules& modules) const;
  void OnTheme() override;

  Color color = field("color", Color{0, 0, 0, 1}), backgroundColor = field("backgroundColor", Color{1, 1, 1, 1});
  int margin = field("margin", 2);

 private:
  Ref<Image> image = field("image");
  std::string shown;
};

// The same in the casino's own hand: round modules that flow into their neighbours, and two colours that run across.
class CustomQrCodeGenerator : public QrCodeGenerator {
 protected:
  Bitmap Draw(const Modules& modules) const override;

 private:
  float Darkness(const Modules& modules, float x, float y) const;  // at a place in modules, 0 to 1
  int pixelsPerModule = field("pixelsPerModule", 10);
  Color dayColorA = field("dayColorA", Color{0.17f, 0.06f, 0.34f, 1}),
        dayColorB = field("dayColorB", Color{0.48f, 0.15f, 0.8f, 1});
  Color nightColorA = field("nightColorA", Color{0.17f, 0.06f, 0.34f, 1}),
        nightColorB = field("nightColorB", Color{0.48f, 0.15f, 0.8f, 1});
};

}  // namespace shell
