using System.Data.Common;
using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// Stores all data of the service as JSON documents under text keys, such as "room/7/3". Subclasses store them in a file or in a database that
/// several servers share.
/// </summary>
public abstract class DocumentStore : IDisposable
{
    /// <summary>
    /// The maximum length of a document, in characters. Unmodified games need much less, even for documents that grow with each request.
    /// </summary>
    public const int MaxLength = 64 * 1024;

    private const int HealthCheckBytes = 6000, MinThreads = 100;

    /// <summary>
    /// Prepares a process for many requests at once, by raising the minimum size of the thread pool. Each request blocks a thread while it waits for
    /// the store, and reading the store's response can need further threads. With the default minimum, all requests can stall for seconds.
    /// </summary>
    public static void ReserveThreads() => ThreadPool.SetMinThreads(MinThreads, MinThreads);

    /// <summary>Returns the document with this key; null if there is none.</summary>
    public T? Get<T>(string key) where T : class => Deserialize<T>(RunInSession(session => session.Find(key), inTransaction: false));

    /// <exception cref="BadRequestException">The document is longer than <see cref="MaxLength"/>.</exception>
    public void Set(string key, object value) => Put(key, Serialize(value, MaxLength));

    /// <summary>Stores a document of any length. Don't use this for data that players send.</summary>
    public void SetUnlimited(string key, string text) => Put(key, Serialize(text, int.MaxValue));

    public void Delete(string key) => RunInSession(session => session.Remove(key), inTransaction: false);

    /// <summary>Deletes a document so that its content can't be recovered from the disk.</summary>
    public virtual void DeleteSecurely(string key) => Delete(key);

    /// <summary>Deletes all documents with keys from <paramref name="from"/> up to, but not including, <paramref name="before"/>.</summary>
    public void DeleteRange(string from, string before) => RunInSession(session => session.RemoveRange(from, before), inTransaction: false);

    /// <summary>Counts the documents with keys from <paramref name="from"/> up to, but not including, <paramref name="before"/>.</summary>
    public int Count(string from, string before) => RunInSession(session => session.CountRange(from, before), inTransaction: false);

    /// <summary>Returns all documents whose keys start with the prefix, ordered by key.</summary>
    public List<(string Key, T Value)> GetByPrefix<T>(string prefix) where T : class => GetFirstByPrefix<T>(prefix, int.MaxValue);

    /// <summary>Like <see cref="GetByPrefix{T}(string)"/>, but returns at most <paramref name="count"/> documents.</summary>
    public List<(string Key, T Value)> GetFirstByPrefix<T>(string prefix, int count) where T : class =>
        RunInSession(session => session.FindByPrefix(prefix, count), inTransaction: false)
            .ConvertAll(static document => (document.Key, Deserialize<T>(document.Text)!));

    /// <summary>Reads a document, changes it with a function, and stores the result, all in one transaction.</summary>
    /// <param name="change">Receives null if there is no such document. Can run several times if the transaction has to be repeated.</param>
    /// <exception cref="BadRequestException">The new document is too long.</exception>
    public T Update<T>(string key, Func<T?, T> change, int maxLength = MaxLength) where T : class => RunInSession(session =>
    {
        var changed = change(Deserialize<T>(session.Find(key)));
        session.Put(key, Serialize(changed, maxLength));
        return changed;
    }, inTransaction: true);

    /// <summary>
    /// Runs changes in a transaction: either all of them are stored, or none. Until it ends, no other request can change the documents that it
    /// reads or writes by key, even if they don't exist yet. This also holds for requests to other servers that share the store.
    /// </summary>
    /// <param name="changes">Must use the store that it receives. Can run several times if another request changes the same documents.</param>
    public T RunInTransaction<T>(Func<DocumentStore, T> changes) => RunInSession(changes, inTransaction: true);

    /// <summary>Checks that the store works by writing and reading a test document.</summary>
    public virtual bool CanReadAndWrite()
    {
        try
        {
            // The test document is as large as a player's documents. The check therefore also fails if the disk has no room for those.
            Set("health", Convert.ToBase64String(RandomNumberGenerator.GetBytes(HealthCheckBytes)));
            return Get<string>("health") is not null;
        }
        catch (Exception error) when (error is DbException or StorageFullException) { return false; }
    }

    public abstract void Dispose();

    /// <param name="inTransaction">Whether to run the work in a transaction. The work can then run several times.</param>
    protected abstract T RunInSession<T>(Func<DocumentSession, T> work, bool inTransaction);

    private void Put(string key, string text) => RunInSession(session => session.Put(key, text), inTransaction: false);

    // A session can block other requests. To keep sessions short, JSON is parsed and written outside them where possible.
    private static T? Deserialize<T>(string? text) where T : class => text is null ? null : JsonConvert.DeserializeObject<T>(text);

    private static string Serialize(object value, int maxLength)
    {
        var text = JsonConvert.SerializeObject(value);
        return text.Length <= maxLength ? text : throw new BadRequestException("The document is too long");
    }
}

/// <summary>Thrown when a document can't be written because the disk is full. Reading still works.</summary>
public sealed class StorageFullException(Exception cause) : Exception($"The disk is full: {cause.Message}", cause);
