// Packs folders into zip archives and unpacks them, as the usual tools do. A password locks the files; an empty one
// means none.
//
//   auto unzip = ZipUtility::Unzip(file, folder, password);
//   unzip->progressChanged = {this, &UIMod::OnProgress};
//   co_await unzip;
//
// An archive that cannot be opened is thrown by the call. What goes wrong later fails the handle, and then nothing is
// written.
#pragma once
#include "Framework/Common/AsyncHandle.h"

namespace ZipUtility {
constexpr int64_t ReportBytes = 0x55555;  // after so many, progress is told
constexpr size_t BufferSize = 4096;

// Over what the folder holds. Refused are entries that would lie outside of it, links, and contents that grow out of
// all proportion.
Ref<CountAsyncHandle> Unzip(const std::string& zipFile, const std::string& dir, const std::string& password = "");
// Its bytes are the result; none when there is no such file.
Ref<CountAsyncHandle> UnzipEntry(const std::string& zipFile, const std::string& entry,
                                 const std::string& password = "");
std::vector<std::string> ListEntries(const std::string& zipFile, const std::string& password = "");

// Chooses files and whole folders by their full paths.
using Filter = std::function<bool(const std::string& path)>;
// Replaces the archive once everything is packed. The level goes from 0, not packed at all, to 9.
Ref<CountAsyncHandle> ZipDir(const std::string& dir, const std::string& zipFile, const std::string& password = "",
                             int level = 6, const Filter& filter = {});
void ZipDirNow(const std::string& dir, const std::string& zipFile, const std::string& password = "", int level = 6,
               const Filter& filter = {});
}  // namespace ZipUtility
