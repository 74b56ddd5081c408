/*
 * Works on files and folders through std::filesystem, and translates between plain paths and urls
 * whose scheme stands for one of the program's folders. Reading, copying a file, testing for one
 * and ToUrl go through Shipped, so a file missing from the stream folder can still be found among
 * the built assets; writing, moving, deleting and listing use the paths as given. Most failures
 * come out as exceptions, though several methods take a missing source as nothing to do.
 */
#include "Framework/Common/File/FileUtility.h"

#include <fnmatch.h>

#include <filesystem>
#include <fstream>

#include "Engine/Core/Texts.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Platform/Folders.h"
#include "Framework/App/App.h"
#include "Framework/System/Asset/AssetSystem.h"

namespace fs = std::filesystem;

namespace {
// What the build has made stands in for what the source lacks.
std::string Shipped(const std::string& path) {
  std::string folder = FileUtility::StreamDir();
  // Paths elsewhere, and files that are really there, stay as they are. Only the part below the
  // folder is looked up.
  if (!path.starts_with(folder) || fs::exists(path)) return path;
  std::string made = Assets::Find(std::string_view(path).substr(folder.size()));
  return made.empty() ? path : made;
}

template <class Walk>
void ListFiles(const std::string& folder, const std::string& pattern, std::vector<std::string>& out) {
  // Walk decides whether subfolders are entered. The pattern is held against the file name alone,
  // never against the folders before it.
  for (const fs::directory_entry& entry : Walk(folder))
    if (entry.is_regular_file() && fnmatch(pattern.c_str(), entry.path().filename().c_str(), 0) == 0)
      out.push_back(entry.path());
}

std::string FullName(const std::string& path) {
  // Links and dots are resolved as far as the path exists; the rest may be missing, as a target
  // often is.
  std::string full = fs::weakly_canonical(fs::absolute(path));
  // "/a/b/" and "/a/b" must compare as equal in MoveDir.
  if (full.ends_with('/')) full.pop_back();
  return full;
}

// Also from one disk to another.
void Move(const std::string& from, const std::string& to) {
  std::error_code error;
  fs::rename(from, to, error);
  if (!error) return;
  // A rename cannot cross file systems, so that one error leads to a copy. The source is removed
  // only after the copy has succeeded, since a failure throws before.
  if (error != std::errc::cross_device_link) throw fs::filesystem_error("move", from, to, error);
  fs::copy(from, to, fs::copy_options::recursive | fs::copy_options::overwrite_existing);
  fs::remove_all(from);
}

std::string FromUtf16(std::string_view bytes, bool bigEndian) {
  std::string text;
  auto unit = [&](size_t at) {
    auto a = static_cast<uint8_t>(bytes[at]), b = static_cast<uint8_t>(bytes[at + 1]);
    return static_cast<char32_t>(bigEndian ? a << 8 | b : b << 8 | a);
  };
  // Goes by whole units of two bytes; an odd byte at the end is left out.
  for (size_t at = 0; at + 1 < bytes.size(); at += 2) {
    char32_t c = unit(at);
    // A high half makes a pair only if a whole unit follows and lies in DC00 to DFFF, which is
    // what the shift by 10 bits compares.
    bool high = c >= 0xD800 && c < 0xDC00, pair = high && at + 3 < bytes.size() && unit(at + 2) >> 10 == 0xDC00 >> 10;
    // D83D and DE00 give 10000 + F400 + 200 = 1F600, all in hex. The step inside the call passes
    // over the low half.
    if (pair) c = 0x10000 + ((c - 0xD800) << 10) + unit(at += 2) - 0xDC00;
    // A half without its partner is no character and becomes the replacement character.
    AppendChar(text, c >= 0xD800 && c < 0xE000 ? 0xFFFD : c);
  }
  return text;
}
}  // namespace

std::string FileUtility::DataDir() { return Assets::Folder() + "/"; }
std::string FileUtility::StreamDir() { return Assets::Folder() + "/"; }
std::string FileUtility::PersistentDir() { return Folders::Data() + "/"; }
std::string FileUtility::TempDir() { return Folders::Cache() + "/"; }

std::string FileUtility::GetSchemeRoot(std::string_view location) {
  if (!IsUrl(location)) return "";
  // Only the first letter of the scheme counts. An empty result means that no folder of the
  // program is meant, as for "http" or "file".
  switch (location[0]) {
    case 'd': return DataDir();
    case 's': return StreamDir();
    case 'p': return PersistentDir();
    case 't': return TempDir();
    default: return "";
  }
}

std::string FileUtility::ToUrl(std::string_view location) {
  std::string root = GetSchemeRoot(location);
  std::string path = root.empty() ? std::string(location)
                                  : Shipped(root + std::string(location.substr(location.find(SchemeSeparator) + 3)));
  // A url without a root of its own passes unchanged; only plain paths get the prefix.
  return IsUrl(path) ? path : "file://" + path;
}

bool FileUtility::IsUrl(std::string_view path) { return path.find(SchemeSeparator) != path.npos; }
bool FileUtility::IsFileUrl(std::string_view path) { return path.starts_with(FileUrlPrefix); }
std::string FileUtility::ToFileUrl(std::string_view path) { return std::string(FileUrlPrefix) + std::string(path); }

std::string FileUtility::StripScheme(std::string_view location) {
  if (!IsUrl(location)) return std::string(location);
  return std::string(location.substr(IsFileUrl(location) ? FileUrlPrefix.size() : location.find(SchemeSeparator) + 3));
}

FileUtility::AssetAddress FileUtility::SplitAssetUrl(std::string_view name, std::string_view dir) {
  // A dir ending in a slash is a folder, and the name completes the path: "ui/" and "box" give
  // "ui/box" and nothing. Otherwise the two stay apart: "ui" and "box".
  if (dir.ends_with('/')) return {std::string(dir) + std::string(name), ""};
  return {std::string(dir), std::string(name)};
}

bool FileUtility::FileExists(const std::string& path) { return fs::is_regular_file(Shipped(path)); }
bool FileUtility::DirExists(const std::string& path) { return fs::is_directory(path); }

std::string FileUtility::EnsureDir(const std::string& path) {
  // The path comes back only if the folder had to be made, so an empty result means that it was
  // there already.
  if (DirExists(path)) return "";
  fs::create_directories(path);
  return path;
}

void FileUtility::DeleteDir(const std::string& path, bool recursive) {
  if (!fs::is_directory(path)) return;
  if (recursive)
    fs::remove_all(path);
  else
    fs::remove(path);
}

void FileUtility::DeleteFile(const std::string& path) {
  // fs::remove would also take away an empty folder, so folders are refused first. A missing file
  // is no error.
  if (fs::is_directory(path))
    throw fs::filesystem_error("delete", path, std::make_error_code(std::errc::is_a_directory));
  fs::remove(path);
}

// If b is absolute, the result is b alone.
std::string FileUtility::CombinePath(const std::string& a, const std::string& b) { return fs::path(a) / b; }
std::string FileUtility::GetFileName(const std::string& path) { return fs::path(path).filename(); }
std::string FileUtility::GetFileNameWithoutExtension(const std::string& path) {
  std::string name = GetFileName(path);
  // Only the last ending goes: "a.tar.gz" gives "a.tar". Without a dot the whole name stays.
  return name.substr(0, name.rfind('.'));
}
std::string FileUtility::GetDirectoryName(const std::string& path) { return fs::path(path).parent_path(); }

std::string FileUtility::ReadBytes(const std::string& path) {
  std::string full = Shipped(path);
  // Throws for a missing file, before anything is opened.
  std::string bytes(fs::file_size(full), 0);
  std::ifstream file(full, std::ios::binary);
  if (!file.read(bytes.data(), static_cast<std::streamsize>(bytes.size())))
    throw fs::filesystem_error("read", path, std::make_error_code(std::errc::io_error));
  return bytes;
}

std::string FileUtility::ReadText(const std::string& path) { return DecodeText(ReadBytes(path)); }

std::string FileUtility::DecodeText(std::string bytes) {
  // The byte order mark decides the encoding and is not part of the text. Bytes without a mark are
  // returned unchanged.
  if (bytes.starts_with("\xEF\xBB\xBF")) return bytes.substr(3);
  if (bytes.starts_with("\xFF\xFE")) return FromUtf16(std::string_view(bytes).substr(2), false);
  if (bytes.starts_with("\xFE\xFF")) return FromUtf16(std::string_view(bytes).substr(2), true);
  return bytes;
}

std::vector<std::string> FileUtility::ReadLines(const std::string& path) {
  // The pairs must go first, or each "\r\n" would become two breaks.
  auto lines = Split(Replace(Replace(ReadText(path), "\r\n", "\n"), "\r", "\n"), "\n");
  // A break at the end closes the last line and starts no new one: "a\nb\n" is two lines.
  if (!lines.empty() && lines.back().empty()) lines.pop_back();
  return lines;
}

Routine FileUtility::LoadBytes(std::string location, std::function<void(const std::string&)> receiver) {
  // The parameters are held by value because a coroutine may go on after the caller's own are
  // gone.
  co_await App::Asset()->LoadAsync(location);
  auto loader = As<LoadWWW>(App::Asset()->LoadedLoader());
  // The receiver is not called when the loader is of another kind.
  if (loader && receiver) receiver(loader->Bytes());
}

void FileUtility::WriteBytes(const std::string& path, std::string_view bytes) {
  // Streams do not say why they failed, so errno is read below; cleared here, it cannot carry an
  // older error.
  errno = 0;
  std::ofstream file(path, std::ios::binary);
  file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  // Closing writes out what is still buffered, so the check has to come after it to notice a full
  // disk.
  file.close();
  if (!file) throw fs::filesystem_error("write", path, std::error_code(errno ? errno : EIO, std::generic_category()));
}

void FileUtility::WriteText(const std::string& path, std::string_view text) { WriteBytes(path, text); }

void FileUtility::WriteLines(const std::string& path, const std::vector<std::string>& lines) {
  // The last line gets a break too, as ReadLines expects, and no lines make an empty file.
  WriteBytes(path, Join("\n", lines) + (lines.empty() ? "" : "\n"));
}

std::vector<std::string> FileUtility::GetFiles(const std::string& folder, bool withSubfolders) {
  return GetFiles(folder, "*", withSubfolders);
}

std::vector<std::string> FileUtility::GetFiles(const std::string& folder, const std::string& pattern,
                                               bool withSubfolders) {
  std::vector<std::string> files;
  // Only * and ? are to be wild, so the other signs special to fnmatch are escaped: "a[1]*"
  // becomes "a\[1]*". Backslashes come first, or those added for the brackets would be doubled.
  std::string plain = Replace(Replace(pattern, "\\", "\\\\"), "[", "\\[");
  if (withSubfolders)
    ListFiles<fs::recursive_directory_iterator>(folder, plain, files);
  else
    ListFiles<fs::directory_iterator>(folder, plain, files);
  // The system lists entries in no fixed order; sorting makes the result the same each time.
  std::sort(files.begin(), files.end());
  return files;
}

std::vector<std::string> FileUtility::GetDirs(const std::string& folder) {
  std::vector<std::string> folders;
  if (!DirExists(folder)) return folders;
  for (const fs::directory_entry& entry : fs::directory_iterator(folder))
    if (entry.is_directory()) folders.push_back(entry.path());
  std::sort(folders.begin(), folders.end());
  return folders;
}

void FileUtility::CopyFile(const std::string& from, const std::string& to, bool overwrite) {
  // Without overwrite, a target that exists makes this throw.
  fs::copy_file(Shipped(from), to, overwrite ? fs::copy_options::overwrite_existing : fs::copy_options::none);
}

void FileUtility::MoveFile(const std::string& from, const std::string& to) {
  if (fs::is_regular_file(from)) Move(from, to);
}

void FileUtility::MoveDir(const std::string& from, const std::string& to) {
  if (!fs::is_directory(from)) {
    // With nothing to move, the target is still made sure of, and what it holds stays.
    EnsureDir(to);
    return;
  }
  std::string source = FullName(from), target = FullName(to);
  // Must come before the removal below, which would otherwise delete the very folder to be moved.
  if (source == target) return;
  // The added slashes keep "/a/bc" from counting as inside "/a/b". If one did lie in the other,
  // removing the target would take the source along or leave it nowhere to go.
  if ((source + "/").starts_with(target + "/") || (target + "/").starts_with(source + "/"))
    throw std::runtime_error("one of the folders lies in the other: " + source + ", " + target);
  // The target is replaced, not merged: a rename fails on a folder that holds something, and a
  // copy would mix both.
  fs::remove_all(to);
  Move(from, to);
}

void FileUtility::CopyDir(const std::string& from, const std::string& to,
                          const std::function<bool(const std::string&)>& filter) {
  // A copy into the source itself would meet its own output again. Case is ignored because some
  // file systems take both spellings for one folder.
  if (Lower(FullName(to)).starts_with(Lower(FullName(from)))) throw std::runtime_error("loop copy");
  if (!DirExists(from)) return;
  EnsureDir(to);
  for (const std::string& file : GetFiles(from))
    if (std::string name = GetFileName(file); !filter || filter(name)) CopyFile(file, to + "/" + name, true);
  // The filter is asked about file names only, so subfolders are made and entered whatever they
  // are called.
  for (const std::string& folder : GetDirs(from)) CopyDir(folder, to + "/" + GetFileName(folder), filter);
}
