/*
 * Runs the same checks on the SQLite store and the PostgreSQL store, which Open creates by name,
 * so that the service can rely on the same order, atomicity and isolation from both. Two further
 * tests concern one store each: how PostgreSQL reports a full disk, and that a SQLite file has one
 * owner. Tests that need PostgreSQL are skipped where it isn't installed.
 */
using Quillet.Server;
using Quillet.Service;

namespace Quillet.Tests.Service;

/// <summary>Tests both implementations of <see cref="DocumentStore"/>.</summary>
public sealed class DocumentStoreTests : IDisposable
{
    private sealed record Count(int Value);

    private readonly string folder = Directory.CreateTempSubdirectory("quillet-documents-").FullName;

    public static TheoryData<string> Stores => ["file", "PostgreSQL"];

    [Theory]
    [MemberData(nameof(Stores))]
    public void DocumentsAreFoundByPrefixInOrder(string store)
    {
        using var documents = Open(store);
        foreach (var key in new[] { "a/2", "a/B", "a/b", "a/10", "b/1", "a" }) documents.Set(key, new Count(key.Length));
        // Keys are ordered by character code, so "10" comes before "2" and "B" before "b",
        // whatever the database's language rules say. The key "a" lacks the slash and isn't found.
        Assert.Equal(["a/10", "a/2", "a/B", "a/b"], documents.GetByPrefix<Count>("a/").Select(static document => document.Key));
        // The end of the range is exclusive: "a/2" and "a/B" go, and "a/b" stays with its length
        // of 3.
        documents.DeleteRange("a/2", "a/b");
        documents.Delete("b/1");
        Assert.Equal((null, 1, 3), (documents.Get<Count>("a/B"), documents.Get<Count>("a")!.Value, documents.Get<Count>("a/b")!.Value));
        Assert.Null(documents.Get<Count>("b/1"));
        Assert.True(documents.CanReadAndWrite());
    }

    [Theory]
    [MemberData(nameof(Stores))]
    public void ConcurrentChangesLoseNothing(string store)
    {
        using var documents = Open(store);
        Parallel.For(0, 200, new() { MaxDegreeOfParallelism = 8 }, i =>
        {
            // All 200 runs raise "one", and the 100 odd ones also raise "two". Two changes that
            // read the same old value would lose a step and give a lower sum.
            if (i % 2 == 0) documents.Update<Count>("one", static count => new((count?.Value ?? 0) + 1));
            else documents.RunInTransaction(transaction =>
            {
                transaction.Set("two", new Count((transaction.Get<Count>("two")?.Value ?? 0) + 1));
                return transaction.Update<Count>("one", static count => new((count?.Value ?? 0) + 1));
            });
        });
        Assert.Equal((200, 100), (documents.Get<Count>("one")!.Value, documents.Get<Count>("two")!.Value));
    }

    [Theory]
    [MemberData(nameof(Stores))]
    public void AFailedTransactionChangesNothing(string store)
    {
        using var documents = Open(store);
        Assert.Throws<InvalidOperationException>(() => documents.RunInTransaction<int>(static transaction =>
        {
            // This write comes before the exception, so it has to be rolled back.
            transaction.Set("half", new Count(1));
            throw new InvalidOperationException();
        }));
        Assert.Null(documents.Get<Count>("half"));
    }

    /// <summary>The store must not retry when the disk is full, since other requests would wait.</summary>
    [Fact]
    public void AFullDatabaseFailsWithoutRetries()
    {
        Assert.SkipUnless(TestDatabase.Shared is not null, "PostgreSQL isn't installed here");
        var connection = TestDatabase.Shared!.CreateDatabase();
        using var documents = new PostgresDocumentStore(connection);
        // Stored before the trigger exists, so that there is an old value to keep.
        documents.Set("one", new Count(1));
        // The trigger makes each write fail as if the disk were full. A sequence isn't rolled back
        // with its transaction, so it still counts the failed tries.
        TestDatabase.Execute(connection, """
            CREATE FUNCTION full_disk() RETURNS trigger AS $$ BEGIN PERFORM nextval('tries'); RAISE disk_full; END $$ LANGUAGE plpgsql;
            CREATE SEQUENCE tries;
            CREATE TRIGGER full_disk BEFORE INSERT OR UPDATE ON document FOR EACH ROW EXECUTE FUNCTION full_disk();
            """);
        Assert.Throws<StorageFullException>(() => documents.Set("one", new Count(2)));
        Assert.Throws<StorageFullException>(() => documents.Update<Count>("one", static _ => new(2)));
        Assert.Equal((1, false), (documents.Get<Count>("one")!.Value, documents.CanReadAndWrite()));
        // Set, Update and CanReadAndWrite may try once each, so this call must get 4. A retry
        // would make it higher.
        TestDatabase.Execute(connection, "DO $$ BEGIN IF nextval('tries') <> 4 THEN RAISE 'tried % times', currval('tries') - 1; END IF; END $$");
    }

    [Fact]
    public void OnlyOneServerCanUseAFolder()
    {
        using var documents = Open("file");
        // The first store is still open and must keep the second one out.
        Assert.Throws<IOException>(() => Open("file"));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Each PostgreSQL store gets a new database, and each test has its own folder, so tests can
    /// use the same keys.
    /// </summary>
    private DocumentStore Open(string store)
    {
        if (store == "file") return new SqliteDocumentStore(Path.Combine(folder, "documents.db"));
        Assert.SkipUnless(TestDatabase.Shared is not null, "PostgreSQL isn't installed here");
        return new PostgresDocumentStore(TestDatabase.Shared!.CreateDatabase());
    }
}
