#include "server/Database.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "game/designdata/Localization.h"

#include <SQLiteCpp/Transaction.h>
#include <sqlite3.h>

#include <fcntl.h>
#include <system_error>
#include <unistd.h>

namespace server {
namespace {

namespace fs = std::filesystem;
using game::LocalizationMgr;

/// Marks our files in the SQLite header. Without it, a truncated file would pass as a new database.
constexpr int kApplicationID = 0x5175696c;
/// How long a transaction waits for another server that uses the same file.
constexpr int kBusyMilliseconds = 1000;

bool IsDamage(const SQLite::Exception& error) {
    return error.getErrorCode() == SQLITE_CORRUPT || error.getErrorCode() == SQLITE_NOTADB;
}

void Flush(const fs::path& folder) {
    const int descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (descriptor < 0) return;
    fsync(descriptor);
    close(descriptor);
}

/// Builds the file under another name and links it into place, so that it never exists half made.
void Create(const fs::path& file, const char* schema) {
    fs::create_directories(file.parent_path());
    std::string aside = file.string() + ".XXXXXX";
    const int descriptor = mkstemp(aside.data());
    if (descriptor < 0) throw std::system_error(errno, std::generic_category());
    close(descriptor);

    std::error_code unlinked;
    try {
        SQLite::Database(aside, SQLite::OPEN_READWRITE)
            .exec(engine::Format("PRAGMA journal_mode = OFF; BEGIN; PRAGMA application_id = {0}; {1} COMMIT;",
                                 kApplicationID, std::string_view(schema)));
    } catch (const SQLite::Exception&) {
        fs::remove(aside, unlinked);
        throw;
    }
    // If another server was faster, its file stays.
    fs::create_hard_link(aside, file, unlinked);
    fs::remove(aside, unlinked);
    Flush(file.parent_path());
}

} // namespace

Database::Database(fs::path file, const char* schema) : file_(std::move(file)) {
    try {
        // SQLite would replay a leftover journal into a new file. The journal is checked before the file, because
        // another server may be creating both.
        const bool hasJournal = fs::exists(file_.string() + "-wal");
        if (fs::exists(file_)) {
            Open();
        } else if (hasJournal) {
            StopForDamage("TEXT_HASONLYJOURNAL");
        } else {
            Create(file_, schema);
            Open();
        }
    } catch (const SQLite::Exception& error) {
        IsDamage(error) ? StopForDamage() : StopUnwritable(error.what());
    } catch (const std::system_error& error) {
        StopUnwritable(error.code().message());
    }
}

void Database::Open() {
    connection_.emplace(file_.string(), SQLite::OPEN_READWRITE, kBusyMilliseconds);
    // SQLite opens a file without write access too, and would fail at the first login. Even reading it would leave a
    // Database-shm that stays read-only after the player has made the file writable.
    if (sqlite3_db_readonly(connection_->getHandle(), "main") == 1) return StopUnwritable("it is read-only");
    if (connection_->execAndGet("PRAGMA application_id").getInt() != kApplicationID || EndsWithinAPage())
        return StopForDamage();
    connection_->exec("SELECT count(*) FROM sqlite_schema; PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
    // The journal beside the file can be read-only too. That another server is writing just now is no reason to stop.
    if (connection_->tryExec("BEGIN IMMEDIATE; ROLLBACK") == SQLITE_READONLY)
        StopUnwritable("its journal is read-only");
}

/// SQLite reads the missing rest of a page as zeros. While there is a journal, that may hold the whole page: a
/// checkpoint on a full disk can write a part of it.
bool Database::EndsWithinAPage() {
    const fs::path journal = file_.string() + "-wal";
    const int pageSize = connection_->execAndGet("PRAGMA page_size").getInt();
    return fs::file_size(file_) % pageSize != 0 && (!fs::exists(journal) || fs::file_size(journal) == 0);
}

void Database::StopForDamage(std::string_view what) {
    Stop(engine::Format(LocalizationMgr::Get("TEXT_DATABASELOST"), file_.string(), LocalizationMgr::Get(what)));
}

void Database::StopUnwritable(const std::string& reason) {
    engine::Log::Warning("{0} can't be used: {1}", file_.string(), reason);
    Stop(engine::Format(LocalizationMgr::Get("TEXT_CANNOTWRITE"), file_.parent_path().string()));
}

void Database::Stop(std::string problem) {
    problem_ = std::move(problem);
    // Closing would write the journal into the file.
    if (connection_) sqlite3_db_config(connection_->getHandle(), SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    connection_.reset();
}

std::string Database::Problem() const {
    const std::lock_guard lock(mutex_);
    return problem_;
}

void Database::Transact(const std::function<bool()>& work) {
    const std::lock_guard lock(mutex_);
    if (!connection_) throw std::runtime_error(problem_);
    try {
        SQLite::Transaction transaction(*connection_, SQLite::TransactionBehavior::IMMEDIATE);
        if (work()) transaction.commit();
    } catch (const SQLite::Exception& error) {
        if (!IsDamage(error)) throw;
        StopForDamage();
        throw std::runtime_error(problem_);
    }
}

} // namespace server
