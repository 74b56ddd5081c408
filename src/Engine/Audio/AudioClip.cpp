/*
 * Loads sounds from the assets and decodes them in the background when they are first wanted. A
 * clip starts out holding the compressed bytes of its file, which are opened once to see that the
 * library can read them and to learn their length. Decoded() then starts a thread and is asked
 * again until the chunk is ready, after which the bytes are let go. The first clip made also opens
 * the audio device.
 */
#include "Engine/Audio/AudioClip.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <dlfcn.h>

#include "Engine/Core/Log.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/Templates.h"

namespace {
// A machine without a sound card is nothing to complain about.
void SilenceAlsa() {
  using Handler = void (*)(const char*, int, const char*, int, const char*, ...);
  using SetHandler = int (*)(Handler);
  struct Nothing {
    static void Say(const char*, int, const char*, int, const char*, ...) {}
  };
  if (auto set = reinterpret_cast<SetHandler>(dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"))) set(&Nothing::Say);
}

bool OpenDevice() {
  return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudioDevice(48000, AUDIO_S16SYS, 2, 1024, nullptr, 0) == 0;
}

// The library reads no sound before it has a device, so one that plays to nobody stands in for a missing one.
bool Open() {
  SilenceAlsa();
  Mix_Init(MIX_INIT_OGG | MIX_INIT_MP3);
  if (!OpenDevice()) {
    Log::Info("No sound: {0}", {SDL_GetError()});
    // The driver hint is read when the subsystem starts, so it is shut down before the second try.
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    if (!OpenDevice()) return false;
  }
  Mix_AllocateChannels(64);
  return true;
}

const bool forTemplates = [] {
  Templates::AddAssets([](const std::string& path, bool (*fits)(Object*)) -> Ref<Object> {
    auto clip = AudioClip::Load(path);
    return clip && fits(clip.Get()) ? clip : nullptr;
  });
  return true;
}();
}  // namespace

Ref<AudioClip> AudioClip::Load(const std::string& path) {
  for (const char* ending : {".wav", ".ogg", ".mp3"})
    if (auto bytes = Assets::Read("Resources/" + path + ending)) return FromBytes(std::move(*bytes));
  return nullptr;
}

Ref<AudioClip> AudioClip::FromBytes(std::string bytes) {
  static const bool open = Open();
  if (!open) return nullptr;
  // The library reads straight from bytes without copying them, so they may be moved only after
  // Mix_FreeMusic.
  Mix_Music* music = Mix_LoadMUS_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
  if (!music) return nullptr;
  double length = Mix_MusicDuration(music);
  Mix_FreeMusic(music);
  constexpr double kLongest = 600;  // decoded, a minute takes 11 MB
  if (length > kLongest) return nullptr;
  // An unknown length is reported as -1 and becomes 0 here.
  return new AudioClip(std::move(bytes), static_cast<float>(std::max(length, 0.0)));
}

Mix_Chunk* AudioClip::Decoded() {
  // No bytes and no running thread mean that decoding has failed, so null is final and nothing is
  // tried again.
  if (chunk_ || (bytes_.empty() && !decoding_.valid())) return chunk_;
  if (!decoding_.valid())
    decoding_ = std::async(std::launch::async, [this] {
      return Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes_.data(), static_cast<int>(bytes_.size())), 1);
    });
  if (decoding_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return nullptr;
  chunk_ = decoding_.get();
  std::string().swap(bytes_);
  return chunk_;
}

AudioClip::~AudioClip() {
  // The thread reads bytes_, so it has to finish before the members go; its chunk is then freed
  // too.
  if (decoding_.valid()) chunk_ = decoding_.get();
  if (chunk_) Mix_FreeChunk(chunk_);
}
