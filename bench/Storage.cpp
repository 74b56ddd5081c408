// Saving a life: how long a record of 1 MB takes until it is safe, beside the cipher and one synchronous write of the
// same bytes.
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <unistd.h>

#include <filesystem>

#include "Engine/Platform/Preferences.h"
#include "Framework/Common/Crypto/BlockCipher.h"
#include "Framework/Common/Data/EncryptedPrefs.h"

namespace {
constexpr size_t kRecord = 1 << 20;

// Like a saved life: mostly names and numbers, some Chinese.
std::string Record() {
  std::string text;
  for (int i = 0; text.size() < kRecord; ++i)
    text += "{\"id\":" + std::to_string(i) + ",\"hp\":120,\"name\":\"两水\"},";
  text.resize(kRecord, ' ');
  return text;
}

// Here and not in the system's folder for temporary files, which may be memory.
struct Folder {
  std::string path = std::filesystem::absolute("storage-benchmark");
  Folder() { std::filesystem::create_directories(path); }
  ~Folder() {
    Preferences::Open("");  // which waits for what is still being written
    std::filesystem::remove_all(path);
  }
};

void CipherAndOneWrite(benchmark::State& state) {
  Folder folder;
  std::string record = Record();
  BlockCipher cipher;
  int file = open((folder.path + "/floor").c_str(), O_WRONLY | O_CREAT, 0600);
  for (auto _ : state) {
    std::string bytes = cipher.Encrypt(record);
    if (pwrite(file, bytes.data(), bytes.size(), 0) < 0 || fdatasync(file) != 0) state.SkipWithError("cannot write");
  }
  close(file);
}

void StoreARecord(benchmark::State& state) {
  Folder folder;
  Preferences::Open(folder.path);
  std::string record = Record();
  for (auto _ : state) {
    ++record[0];
    record[0] &= 0x7f;
    EncryptedPrefs::SetString("rec0", record);
    if (!EncryptedPrefs::Save()) state.SkipWithError("cannot write");
  }
}

// The end of a life: its slot, the heir, the account; in a folder that has been played in for a while.
void TenKeysTogether(benchmark::State& state) {
  Folder folder;
  Preferences::Open(folder.path);
  const std::string text(kRecord / 10, 'a');
  auto change = [&text, n = 0]() mutable {
    ++n;
    for (int key = 0; key < 10; ++key) Preferences::Set(std::to_string(key), std::to_string(n) + text);
  };
  change();
  for (int i = 0; i < 50; ++i, change()) Preferences::Flush();
  for (auto _ : state) {
    if (!Preferences::Flush()) state.SkipWithError("cannot write");
    state.PauseTiming();
    Preferences::Refresh();  // a life doesn't end again within a moment
    change();
    state.ResumeTiming();
  }
}

void OneWriteOfAsMuch(benchmark::State& state) {  // its floor
  Folder folder;
  const std::string text(kRecord, 'a');
  int file = open((folder.path + "/floor").c_str(), O_WRONLY | O_CREAT, 0600);
  for (auto _ : state)
    if (pwrite(file, text.data(), text.size(), 0) < 0 || fdatasync(file) != 0) state.SkipWithError("cannot write");
  close(file);
}

void ReadARecord(benchmark::State& state) {
  Folder folder;
  Preferences::Open(folder.path);
  EncryptedPrefs::SetString("rec0", Record());
  EncryptedPrefs::Save();
  for (auto _ : state) {
    Preferences::Open(folder.path);
    benchmark::DoNotOptimize(EncryptedPrefs::GetString("rec0"));
  }
}
}  // namespace

BENCHMARK(CipherAndOneWrite)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(StoreARecord)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(OneWriteOfAsMuch)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(TenKeysTogether)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(ReadARecord)->Unit(benchmark::kMillisecond)->UseRealTime();
