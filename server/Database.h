#pragma once

#include <SQLiteCpp/Database.h>
#include <SQLiteCpp/Statement.h>

#include <filesystem>
#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

// One SQLite file that only its owner may read. All access happens inside a transaction, and a commit is on the
// disk when it returns:
//
//     database.Transact([&] {
//         database.Run("UPDATE accounts SET name = ? WHERE id = ?", name, id);
//         return true;                                      // false, or an exception, rolls back
//     });
//
// A file that is damaged, or isn't ours, is never written to or replaced: the database stops, and Problem() says why.

namespace server {

class Database {
public:
    /// Creates the file with the schema if it doesn't exist.
    Database(std::filesystem::path file, const char* schema);

    /// Returns why the database has stopped, and what to do, in the words that players read. Empty while it works.
    std::string Problem() const;

    /// Runs one transaction at a time, from any thread. Throws if it can't be committed.
    void Transact(const std::function<bool()>& work);

    template <class... Values> void Run(const char* sql, const Values&... values) { Prepare(sql, values...).exec(); }

    /// Returns what `read` makes of each row.
    template <class Read, class... Values> auto Rows(Read read, const char* sql, const Values&... values) {
        SQLite::Statement query = Prepare(sql, values...);
        std::vector<decltype(read(query))> rows;
        while (query.executeStep()) rows.push_back(read(query));
        return rows;
    }

    int LastInsertedID() const { return int(connection_->getLastInsertRowid()); }

private:
    template <class... Values> SQLite::Statement Prepare(const char* sql, const Values&... values) {
        SQLite::Statement statement(*connection_, sql);
        [[maybe_unused]] int place = 0;
        (statement.bind(++place, values), ...);
        return statement;
    }

    void Open();
    bool EndsWithinAPage();
    void StopForDamage(std::string_view what = "TEXT_ISDAMAGED");
    /// For a full disk, a lack of rights, and whatever else leaves the file whole. Players are told to check the
    /// folder, since the journal counts too.
    void StopUnwritable(const std::string& reason);
    void Stop(std::string problem);

    std::filesystem::path file_;
    std::optional<SQLite::Database> connection_;
    std::string problem_;
    mutable std::mutex mutex_;
};

} // namespace server
