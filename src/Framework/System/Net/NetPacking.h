// Turns messages into the bytes of frames, and the bytes of a stream back into messages. There is one of each kind; the
// links that use it keep the bytes that they have received themselves.
//
//   "json"    4 bytes of length, then an enciphered JSON object whose "_id" names the message. What the game speaks.
//   "text"    an enciphered text, then two line breaks
//   "sproto"  2 bytes of length, then an enciphered message of that encoding: NetPackingSproto.h
#pragma once
#include <functional>

#include "Engine/Core/Members.h"
#include "Framework/Common/Crypto/BaseCrypt.h"
#include "Framework/System/Net/BufferBuilder.h"

// The stream cannot be read on from here.
struct BrokenStream : std::runtime_error {
  using runtime_error::runtime_error;
};

class NetPacking : public Object {
 public:
  static constexpr size_t kLongest = 8 << 20;  // of a frame

  // The bytes of one frame.
  virtual std::string Pack(const Value& message) = 0;
  // Cuts the next frame out of what was received; false when it is not there as a whole.
  virtual bool Cut(BufferBuilder& received, std::string& frame) = 0;
  // Reads a frame and handles its message. `answered` is called before that, with its name. One that has a name and
  // cannot be read is told as well.
  using Answered = std::function<void(const std::string& name, bool readable)>;
  virtual void OnPackage(const std::string& frame, const Answered& answered) = 0;
  // All frames that are there.
  void Unpack(BufferBuilder& received, const Answered& answered = nullptr);

  // Messages of this name become objects of this class, a NetPackage, which handle themselves.
  void AddNetPackage(const std::string& name, const Type* type);
  const Type* PackageNamed(std::string_view name) const { return packageTypes_.Get(name); }
  // All others go to these: (name, message), or (text).
  void AddMessageCallback(GameCallback cb) {
    std::erase_if(callbacks_, [](auto& old) { return !old; });
    callbacks_.push_back(std::move(cb));
  }
  void RemoveMessageCallback(const GameCallback& cb) { std::erase(callbacks_, cb); }
  bool DispatchMessage(Args args);  // false when there are none

  // Without one, everything is readable on its way.
  const Ref<BaseCrypt>& Crypt() const { return crypt_; }
  virtual void SetCrypt(Ref<BaseCrypt> crypt) { crypt_ = std::move(crypt); }
  std::string Encrypt(std::string_view bytes) const { return crypt_ ? crypt_->Encrypt(bytes) : std::string(bytes); }
  std::string Decrypt(std::string_view bytes) const { return crypt_ ? crypt_->Decrypt(bytes) : std::string(bytes); }
  // What a connector sends to keep the connection alive; may be empty.
  virtual std::string HeartbeatBytes() const { return ""; }

 protected:
  // What came is never written into the log: it may hold what nobody else should read.
  static void LogUnreadable(const std::string& name, size_t length);

 private:
  Ref<BaseCrypt> crypt_;
  OrderedMap<const Type*> packageTypes_;
  std::vector<GameCallback> callbacks_;
};

namespace NetPackingFactory {
NetPacking* Create(std::string_view name);  // none for another name
}

// Frames that begin with their length.
class NetPackingBinary : public NetPacking {
 public:
  std::string Pack(const Value& message) override;
  bool Cut(BufferBuilder& received, std::string& frame) override;
  void OnPackage(const std::string& frame, const Answered& answered) override;
};

class NetPackingJson : public NetPackingBinary {
 public:
  static constexpr const char* HEARTBEAT = R"({"_id":"hb"})";
  static constexpr const char* HEARTBEAT_ID = "hb";
  static NetPackingJson* Instance();

  std::string Pack(const Value& message) override;  // an object, or the finished text
  void OnPackage(const std::string& frame, const Answered& answered) override;
  void SetCrypt(Ref<BaseCrypt> crypt) override;
  std::string HeartbeatBytes() const override { return heartbeat_; }

 private:
  std::string heartbeat_;
};

class NetPackingText : public NetPacking {
 public:
  static constexpr std::string_view DELIMITER = "\r\n\r\n";
  static NetPackingText* Instance();

  std::string Pack(const Value& message) override;
  bool Cut(BufferBuilder& received, std::string& frame) override;
  void OnPackage(const std::string& frame, const Answered& answered) override;
};
