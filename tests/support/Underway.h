/*
 * Registers itself when built and then answers from its plain fields, so a test changes what it
 * reports by setting them.
 */
#pragma once
#include "core/pages/Underway.h"
#include "engine/base/Ref.h"

// Something that the player has under way, as a test wants it.
struct FakeUnderway : engine::Owner, core::IUnderway {
  bool isOn = true, isUndisturbed = false, goesOnHidden = false;
  core::PageId goesOnAt{};
  core::LeaveQuestion question;

  FakeUnderway() { core::RegisterUnderway(this); }
  bool IsUnderway() const override { return isOn; }
  std::optional<core::LeaveQuestion> AsksBefore(const core::Destination& where) const override {
    // No question when nothing is under way, or when the player heads for the very page where it
    // goes on.
    return isOn && where.page != goesOnAt ? std::optional(question) : std::nullopt;
  }
  core::PageId GoesOnAt() const override { return goesOnAt; }
  bool IsUndisturbed() const override { return isUndisturbed; }
  bool GoesOnHidden() const override { return goesOnHidden; }
};
