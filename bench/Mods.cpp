// Mods must not be felt: neither at the start, nor when somebody asks for a row or a script for a person.
#include <benchmark/benchmark.h>

#include <chrono>
#include <fstream>

#include "AssetFolders.h"
#include "Engine/Core/Log.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/UI/Interface.h"
#include "Framework/App/App.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/Common/File/ZipArchive.h"
#include "Framework/Common/File/ZipUtility.h"
#include "Framework/System/Mod/ModAssets.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/UI/UISystem.h"
#include "tests/Game/BeginLife.h"
#include "tests/TestFolder.h"

namespace {
// Times what thirty mods add to the start, to merging the tables and to finding a row; then calls
// from a script and the unpacking of an archive. Modded builds the mods from the shipped one in a
// folder of its own, starts the program there and steps the main loop until all are installed,
// switched on and loaded. For Start and FindARowWithMods the argument says whether there are mods;
// for Unpack, 0 is the floor.
constexpr int kMods = 30, kPictures = 40;

// Thirty mods, each with the tables and scripts of the one that is shipped and some pictures.
struct Modded {
  explicit Modded(bool with) {
    Log::Quiet(true);
    Assets::SetFolders({ASSETS, MADE_ASSETS});
    if (with) {
      FileUtility::EnsureDir(data / "mods");
      TestFolder source;
      FileUtility::CopyDir(ASSETS "/Mods/lamps", source / "m");
      const std::string icons = source / "m/Texture/Icon/role/";
      // The copies are named 0.png to 39.png and stay in the source folder for all the mods, so
      // thirty mods bring 1,200 of them.
      for (int i = 0; i < kPictures; ++i)
        FileUtility::CopyFile(icons + "wick.png", icons + std::to_string(i) + ".png", true);
      for (int i = 0; i < kMods; ++i) {
        const std::string name = "lamps" + std::to_string(i);
        auto info = Json::ParseObject(FileUtility::ReadText(ASSETS "/Mods/lamps/index.json"));
        // The name has to agree in three places: mod 7 is lamps7 in its index, in its script
        // folder and in its file name.
        info->Set("name", name);
        FileUtility::WriteText(source / "m/index.json", Json::Write(info));
        // Without this, each mod would also carry the script folders of those packed before it.
        FileUtility::DeleteDir(source / "m/Script", true);
        FileUtility::CopyDir(ASSETS "/Mods/lamps/Script/lamps", source / ("m/Script/" + name));
        ZipUtility::ZipDirNow(source / "m", data / ("mods/" + name + ".mod"));
      }
    }
    // Started only now, when the packed mods already lie in its data folder.
    driver = std::make_unique<Driver>(Driver::Options{.data = data.path});
    if (!with) return;
    const auto all = [](auto fits) { return std::ranges::all_of(ModSystem::instance->mods, fits); };
    while (!all([](auto& mod) { return mod->installed; })) MainLoop::Step(1.0 / 60);
    // Goes through a copy of the list, so enable may change the list itself without upsetting the
    // loop.
    for (auto& mod : std::vector(ModSystem::instance->mods)) ModSystem::instance->enable(mod, true);
    while (!all([](auto& mod) { return mod->loaded; })) MainLoop::Step(1.0 / 60);
  }
  // Stands before the driver, so it is destroyed after it and the program keeps its folder to the
  // end.
  TestFolder data;
  std::unique_ptr<Driver> driver;
};

void ReadAndDecodeOnce(benchmark::State& state) {  // the floor
  Modded game(true);
  // The files are listed before the loop. Each is then read, but only pictures and JSON are
  // decoded as well.
  std::vector<std::string> files;
  for (auto& mod : ModSystem::instance->mods)
    for (auto& file : FileUtility::GetFiles(mod->installPath(), true)) files.push_back(file);
  for (auto _ : state)
    for (auto& file : files) {
      const std::string bytes = FileUtility::ReadBytes(file);
      if (file.ends_with(".png")) benchmark::DoNotOptimize(Texture::FromBytes(bytes));
      if (file.ends_with(".json")) benchmark::DoNotOptimize(Json::Parse(bytes));
    }
}

// From the start to the title, in real time and with the frames of the program itself. What thirty mods add to it is to
// be compared with reading their files once.
void Start(benchmark::State& state) {
  using Clock = std::chrono::steady_clock;
  Modded game(state.range(0));
  Preferences::Flush();  // which mods are on
  // Ends the program that prepared the mods. Its folder stays, so the timed starts find them
  // there.
  game.driver.reset();
  // Puts a timed launch in place of the usual one and keeps the old for putting back, since
  // Driver::launch is shared by all drivers. The clock runs from App::Launch until the main loop
  // ends, which leaves out the rest of the driver's making and its end.
  const auto launch = std::exchange(Driver::launch, [&state](const Driver::Options&) {
    const auto begun = Clock::now();
    App::Launch();
    // Set after App::Launch, so that this draw is the one in force. It draws as usual and quits at
    // the first frame that finds the program started and a window on top.
    MainLoop::draw = [] {
      Interface::Draw();
      if (App::Started() && App::UI()->GetTopWindow()) MainLoop::Quit();
    };
    MainLoop::Run();
    state.SetIterationTime(std::chrono::duration<double>(Clock::now() - begun).count());
  });
  for (auto _ : state) Driver driver({.data = game.data.path});
  Driver::launch = launch;
}

void MergeTables(benchmark::State& state) {
  Modded game(true);
  auto* tables = App::Config<ModConfigSystem>().Get();
  for (auto _ : state) {
    tables->MergeAnew(true);
    // A table is asked for as well, so that work put off until the first look-up would be timed
    // too.
    benchmark::DoNotOptimize(tables->FindTable("role"));
  }
}

void FindARowWithMods(benchmark::State& state) {
  Modded game(state.range(0));
  App::Config()->FindJson("role", "100020");  // merges the tables
  for (auto _ : state) benchmark::DoNotOptimize(App::Config()->FindJson("role", "100020"));
}

// Ten thousand calls from a script.
void CallFromAScript(benchmark::State& state, const char* code) {
  Modded game(false);
  App::Script()->env->Bind("bare", [](Args&) { return Value(1); });
  BeginLife(*game.driver);
  // The code is pasted into the loop, as in "sum += bare()", and many() stays known to later calls
  // of Eval. A pass makes 10,000 calls, so 1,000 microseconds mean 0.1 for each.
  App::Script()->Eval(
      "var role = _r(), sum = 0; function many() { for (let i = 0; i < 10000; ++i) sum += " + std::string(code) + " }");
  for (auto _ : state) App::Script()->Eval("many()");
}

void Unpack(benchmark::State& state) {
  Modded game(false);
  TestFolder folder;
  FileUtility::EnsureDir(folder / "in");
  std::string bytes(64 << 20, 0);
  // Gives 64 MiB that are the same in every run without being one repeated byte. Byte 100 is 78 ^
  // 12 = 66.
  for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = static_cast<char>((i * i >> 7) ^ (i >> 3));
  FileUtility::WriteBytes(folder / "in/a", bytes);
  ZipUtility::ZipDirNow(folder / "in", folder / "a.zip");
  for (auto _ : state) {
    if (state.range(0)) {
      auto work = ZipUtility::Unzip(folder / "a.zip", folder / "out");
      while (!work->done) MainLoop::Step(1.0 / 60);
    } else {  // the floor
      auto archive = ZipArchive(folder / "a.zip");
      std::ofstream(folder / "b", std::ios::binary) << archive.Read(archive.Entries()[0]);
    }
  }
}
}  // namespace

BENCHMARK(ReadAndDecodeOnce)->Unit(benchmark::kMillisecond);
// Manual time, because the launch function reports the seconds itself through SetIterationTime.
BENCHMARK(Start)->ArgName("mods")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseManualTime();
BENCHMARK(MergeTables)->Unit(benchmark::kMillisecond);
BENCHMARK(FindARowWithMods)->Arg(0)->Arg(1);
BENCHMARK_CAPTURE(CallFromAScript, bare, "bare()")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(CallFromAScript, role, "role.star")->Unit(benchmark::kMicrosecond);
BENCHMARK(Unpack)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
