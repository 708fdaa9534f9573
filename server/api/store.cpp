/*
 * Runs SQL on one SQLite connection and hands back the rows as plain text. The constructor opens
 * or creates the file, narrows its rights and lays out the tables; run serves the later
 * statements, and fail turns a database error into an exception. A Transaction spans several runs
 * on that same connection, so two of them can't be nested.
 */
#include "server/api/store.h"

#include <sqlite3.h>

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace server {
namespace {

constexpr int patienceMs = 5000;  // with another program that holds the file

// A commit returns only when it is on the disk.
constexpr const char* setUp = R"(
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = FULL;
    BEGIN IMMEDIATE;
    CREATE TABLE IF NOT EXISTS clock (ahead INTEGER NOT NULL);
    CREATE TABLE IF NOT EXISTS accounts (
        uid TEXT PRIMARY KEY, phone TEXT NOT NULL UNIQUE, joined INTEGER NOT NULL,
        stars INTEGER NOT NULL DEFAULT 0 CHECK (stars >= 0));
    CREATE TABLE IF NOT EXISTS states (uid TEXT, name TEXT, json TEXT NOT NULL, PRIMARY KEY (uid, name));
    CREATE TABLE IF NOT EXISTS stars (uid TEXT, day INTEGER, time INTEGER, count INTEGER, kind TEXT, reason TEXT);
    CREATE TABLE IF NOT EXISTS trainings (uid TEXT, day INTEGER, json TEXT);
    CREATE TABLE IF NOT EXISTS deeds (uid TEXT, name TEXT, day INTEGER, times INTEGER, PRIMARY KEY (uid, name, day));
    CREATE INDEX IF NOT EXISTS stars_by_day ON stars (uid, day);
    CREATE INDEX IF NOT EXISTS trainings_by_day ON trainings (uid, day);
    COMMIT;
)";

}  // namespace

// A NULL column arrives as empty text and so counts as 0.
std::int64_t Store::Row::number(int column) const { return std::atoll(text(column).c_str()); }

Store::Store(const std::string& folder) : database_(nullptr, sqlite3_close) {
    using std::filesystem::perms;
    const std::string file = folder.empty() ? ":memory:" : folder + "/accounts.db";
    if (!folder.empty() && std::filesystem::create_directories(folder))
        std::filesystem::permissions(folder, perms::owner_all);  // it tells about children
    sqlite3* opened = nullptr;
    int result = sqlite3_open(file.c_str(), &opened);
    // SQLite can hand back a handle even when opening fails. It is taken over first, so that it
    // gets closed and fail can read its message.
    database_.reset(opened);
    if (result != SQLITE_OK) fail();
    // So does the file, wherever it lies. Those that the database adds beside it take over its rights.
    if (!folder.empty()) std::filesystem::permissions(file, perms::owner_read | perms::owner_write);
    sqlite3_busy_timeout(opened, patienceMs);
    if (sqlite3_exec(opened, setUp, nullptr, nullptr, nullptr) != SQLITE_OK) fail();
}

std::vector<Store::Row> Store::run(const char* sql, const std::vector<Value>& values) {
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v2(database_.get(), sql, -1, &statement, nullptr) != SQLITE_OK) fail();
    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> finalize(statement, sqlite3_finalize);
    int place = 0;
    for (const Value& value : values) {
        const auto* text = std::get_if<std::string>(&value);
        // SQLITE_STATIC makes no copy of the text, so values must outlive the statement, which
        // ends with this function. Places count from 1. A question mark without a value is NULL; a
        // value too many fails.
        int bound =
            text ? sqlite3_bind_text(statement, ++place, text->data(), int(text->size()), SQLITE_STATIC)
                 : sqlite3_bind_int64(statement, ++place, std::get<std::int64_t>(value));
        if (bound != SQLITE_OK) fail();
    }

    std::vector<Row> rows;
    int step;
    while ((step = sqlite3_step(statement)) == SQLITE_ROW) {
        Row& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(statement); ++column) {
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
            row.columns.emplace_back(text ? text : "");
        }
    }
    if (step != SQLITE_DONE) fail();
    return rows;
}

std::int64_t Store::number(const char* sql, const std::vector<Value>& values) {
    std::vector<Row> rows = run(sql, values);
    return rows.empty() ? 0 : rows[0].number(0);
}

void Store::fail() const {
    throw std::runtime_error(std::string("database: ") + sqlite3_errmsg(database_.get()));
}

// IMMEDIATE takes the write lock now, so the wait for another writer happens here and not at a
// later write.
Store::Transaction::Transaction(Store& store) : store_(store) { store_.run("BEGIN IMMEDIATE"); }

// After a commit autocommit is on again and there is nothing to undo. After an exception or a
// failed COMMIT the transaction can still be open. The rollback goes straight to SQLite, because
// run could throw out of the destructor.
Store::Transaction::~Transaction() {
    sqlite3* database = store_.database_.get();
    if (!sqlite3_get_autocommit(database)) sqlite3_exec(database, "ROLLBACK", nullptr, nullptr, nullptr);
}

void Store::Transaction::commit() { store_.run("COMMIT"); }

}  // namespace server
