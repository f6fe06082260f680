#pragma once

#include <cstdint>
#include <filesystem>
#include <stop_token>

namespace salient {

/// The place where an update is put together: a complete new "res" folder beside the installed one, which it
/// replaces in one move. Whatever happens before `commit`, the installed files are untouched.
/// Failures of the file system throw `std::filesystem::filesystem_error`.
class UpdateStage {
public:
    static constexpr std::uint64_t kMaxUnpackedBytes = std::uint64_t{1} << 30;
    static constexpr std::uint64_t kMaxEntries = 50'000;

    /// Clears away what an update that was cut short has left in `folder`, and undoes a half-made commit.
    static void recover(const std::filesystem::path& folder);

    explicit UpdateStage(std::filesystem::path folder);
    ~UpdateStage();
    UpdateStage(const UpdateStage&) = delete;
    UpdateStage& operator=(const UpdateStage&) = delete;

    /// Where the package is to be saved.
    std::filesystem::path package() const;
    /// Lays the package over the installed files, on the stage. False when it is damaged or unsafe, or on `stop`.
    bool unpack(const std::stop_token& stop);
    void commit();

private:
    std::filesystem::path folder_;
};

}  // namespace salient
