// A sound in memory: WAV, OGG or MP3. Without a sound device everything behaves the same and stays silent.
#pragma once
#include <future>

#include "Engine/Core/Object.h"

struct Mix_Chunk;

class AudioClip : public Object {
 public:
  // "Sound/tap": Resources/Sound/tap with one of the three endings. None when there is no such file.
  static Ref<AudioClip> Load(const std::string& path);
  static Ref<AudioClip> FromBytes(std::string bytes);  // none when they are no sound, or last for more than ten minutes
  ~AudioClip() override;

  float Length() const { return length_; }  // in seconds

  // For the source that plays it. Decoding begins with the first call and runs beside the game; none until it is over.
  Mix_Chunk* Decoded();

 private:
  AudioClip(std::string bytes, float length) : bytes_(std::move(bytes)), length_(length) {}
  std::string bytes_;
  float length_;
  std::future<Mix_Chunk*> decoding_;
  Mix_Chunk* chunk_ = nullptr;
};
