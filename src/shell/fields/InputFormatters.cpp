#include "shell/fields/InputFormatters.h"

#include "engine/base/Text.h"

namespace shell {
namespace {
const Component::Known<DateInputFormatterText> date;
}  // namespace

void InputFormatter::OnEnable() {
  input = Get<InputField>();
  input->SetContent(InputField::Content::Custom);
  input->shape = [this](const std::string& written, size_t caret) { return Format(written, caret); };
  input->Changed.Subscribe(this, &InputFormatter::OnWritten);
  input->EndEdit.Subscribe(this, &InputFormatter::OnEndEdit);
}

void InputFormatter::OnDisable() {
  length = 0;
  if (!input) return;
  input->shape = nullptr;
  input->Changed.Unsubscribe(this, &InputFormatter::OnWritten);
  input->EndEdit.Unsubscribe(this, &InputFormatter::OnEndEdit);
}

size_t InputFormatter::Limit() const {
  return input->GetLimit() > 0 ? static_cast<size_t>(input->GetLimit()) : std::string::npos;
}

bool InputFormatter::IsComplete(const std::string& text) const { return TextLength(text) == Limit(); }

void InputFormatter::OnWritten(std::string text) {
  const bool isDeletion = TextLength(text) < std::exchange(length, TextLength(text));
  if (!isDeletion && IsComplete(text)) input->Deactivate();
}

void DateInputFormatterText::OnEnable() {
  InputFormatter::OnEnable();
  Need<InputField>()->SetLimit(maxLength);
}

// A part gets its zero when a separator stands between it and the caret: until then he may still be writing there.
std::optional<std::string> DateInputFormatterText::Format(const std::string& typed, size_t caret) const {
  auto isSeparator = [this](char c) { return separator.find(c) != std::string::npos || c == '.' || c == '-'; };
  std::string text = typed;
  // One that he types before the next, which stands there already, only leads him on.
  if (std::ranges::count_if(text, isSeparator) > 2 && caret > 0 && isSeparator(text[caret - 1]) &&
      isSeparator(text[caret]))
    text.erase(caret, 1);
  std::vector<std::string> parts(1);
  for (size_t i = 0; i < text.size(); ++i) {
    const bool isYear = parts.size() == 3;
    if (IsDigit(text[i])) {
      if (!isYear && parts.back().size() == 2) parts.emplace_back();
      parts.back() += text[i];
    } else if (isSeparator(text[i]) && !isYear &&
               (!parts.back().empty() || text.find_first_of("0123456789", i) != text.npos)) {
      if (parts.back().size() == 1 && i < caret) parts.back().insert(0, "0");
      parts.emplace_back();
    }
  }
  static constexpr std::array<std::pair<int, int>, 3> limits{{{1, 31}, {1, 12}, {1900, 2080}}};
  for (size_t i = 0; i < parts.size(); ++i) {
    int value = ParseWhole(parts[i]).value_or(0);
    bool isWhole = parts[i].size() >= (i == 2 ? 4u : 2u);
    if (value > limits[i].second || (isWhole && value < limits[i].first)) return {};
  }
  return Join(parts, separator);
}

}  // namespace shell
