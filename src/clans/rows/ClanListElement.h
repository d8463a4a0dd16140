#pragma once

#include "clans/rows/ClanRow.h"
#include "ui/lists/SelectableListElement.h"

namespace protocol {
class ClanInRating;
}

/// A clan in a list that can be chosen. `TExtra` is what this list also knows of it.
template <class TElement, class TExtra = void>
class ClanListElementArgs;

template <class TElement>
class ClanListElementArgs<TElement, void> : public SelectableListElementArgs<TElement> {
 public:
  Ref<world::ClanData> ClanData;
  /// From 1 on, in lists that count.
  int32_t Position = 0;
};

template <class TElement, class TExtra>
class ClanListElementArgs : public ClanListElementArgs<TElement> {
 public:
  Shared<TExtra> ExtraClanInfo;
};

/// Derived classes fill in `ApplyArgs` what a list shows of its clans.
template <class TArgs>
class ClanListElement : public SelectableListElement<TArgs> {
 public:
  ClanRow& Clan() const { return *_clan; }

 private:
  Authored<ClanRow> _clan{"_clan"};
};

class ClanInRatingListElement;

/// A clan with its place and points in a rating.
class ClanInRatingListElementArgs
    : public ClanListElementArgs<ClanInRatingListElement, protocol::ClanInRating> {
 public:
  ClanInRatingListElementArgs() = default;
  /// The record is held, not copied.
  ClanInRatingListElementArgs(Shared<protocol::ClanInRating> clan, const Dicts& dicts);

  uint64_t ClanId() const { return ClanData ? ClanData->ClanId() : 0; }

  /// The player's own.
  bool MyClan = false;
};

class ClanInRatingListElement : public ClanListElement<ClanInRatingListElementArgs> {
 protected:
  void ApplyArgs() override;
};
