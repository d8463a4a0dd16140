#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/Object.h"

/// A sound or a piece of music, kept as the file that it came from until it is first played.
class AudioClip final : public Object {
 public:
  /// From the bytes of a WAV, Ogg, MP3 or FLAC file. Empty if they can't be read; the log tells why, with
  /// `name`.
  static Ref<AudioClip> Read(std::shared_ptr<const std::string> bytes, std::string_view name);

  const std::string& Name() const { return _name; }
  /// In seconds.
  float Length() const { return _length; }

 private:
  friend class MixerSound;
  template <class T, class... Args>
  friend auto Make(Args&&... args);
  struct Decoded;

  AudioClip(std::shared_ptr<const std::string> bytes, std::string_view name);
  ~AudioClip() override;

  std::string _name;
  std::shared_ptr<const std::string> _bytes;
  std::unique_ptr<Decoded> _decoded;
  float _length = 0;
};
