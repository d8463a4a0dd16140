/*
 * A bare isle for tests that keeps its id, its location type and two flags, so a test can see
 * whether the code under test made it current or disposed of it.
 */
#pragma once

#include "engine/Object.h"
#include "protocol/ConstsRecords.pb.h"
#include "session/isles/IIsle.h"

/// An isle without a feature behind it.
class OwnIsle final : public Object, public world::IIsle {
 public:
  explicit OwnIsle(uint64_t id, protocol::consts::LocationTypes type = protocol::consts::USER_ISLE)
      : _id(id), _type(type) {}

  uint64_t Id() const override { return _id; }
  bool IsCurrentIsle() const override { return _isCurrent; }
  void SetIsCurrentIsle(bool isCurrent) override { _isCurrent = isCurrent; }
  bool IsDisposed() const override { return _isDisposed; }
  // Only the flag changes; the isle stays readable and may be disposed of twice.
  void Dispose() override { _isDisposed = true; }
  protocol::consts::LocationTypes LocationType() const override { return _type; }

 private:
  uint64_t _id;
  protocol::consts::LocationTypes _type;
  bool _isCurrent = false;
  bool _isDisposed = false;
};
