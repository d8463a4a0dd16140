#pragma once

/// What a toast is about, which gives it its icon.
enum class ToastTheme {
  Unknown,
  Info,
  Error,
  Inventory,
  Chat,
  Boss,
  Tournaments,
  Craft,
  Building,
  Spell,
  Medal,
  Apr,
  Bank,
  Ad
};
