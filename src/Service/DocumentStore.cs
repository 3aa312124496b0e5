using System.Data.Common;
using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// Stores everything that the service keeps, as JSON documents under text keys such as "room/7/3". The subclasses decide where: in a
/// file, or in a database that several servers share.
/// </summary>
public abstract class DocumentStore : IDisposable
{
    /// <summary>
    /// The maximum length of a document, in characters. It is several times what an honest game stores under one key, even if the document grows with
    /// each request.
    /// </summary>
    public const int MaxLength = 64 * 1024;

    private const int HealthCheckBytes = 6000, MinThreads = 100;

    /// <summary>
    /// Prepares a process that handles many requests at once. Each request blocks a thread while it waits for the store, and reading the
    /// store's response can need threads too. With the default minimum of the thread pool, all requests can stall for seconds.
    /// </summary>
    public static void ReserveThreads() => ThreadPool.SetMinThreads(MinThreads, MinThreads);

    /// <summary>Returns null if there is no such document.</summary>
    public T? Get<T>(string key) where T : class => Deserialize<T>(RunInSession(session => session.Find(key), inTransaction: false));

    /// <exception cref="BadRequestException">The document is longer than anything that players need to store.</exception>
    public void Set(string key, object value) => Put(key, Serialize(value, MaxLength));

    /// <summary>Stores a document of any length. Only for the service's own data, not for what players send.</summary>
    public void SetUnlimited(string key, string text) => Put(key, Serialize(text, int.MaxValue));

    public void Delete(string key) => RunInSession(session => session.Remove(key), inTransaction: false);

    /// <summary>Deletes a document. When this returns, nothing of it is left on the disk.</summary>
    public virtual void DeleteSecurely(string key) => Delete(key);

    /// <summary>Deletes all documents with keys from the first one, up to but without the second one.</summary>
    public void DeleteRange(string from, string before) => RunInSession(session => session.RemoveRange(from, before), inTransaction: false);

    /// <summary>Counts the keys from the first one, up to but without the second one.</summary>
    public int Count(string from, string before) => RunInSession(session => session.CountRange(from, before), inTransaction: false);

    /// <summary>Returns all documents whose keys start with the prefix, ordered by key.</summary>
    public List<(string Key, T Value)> GetByPrefix<T>(string prefix) where T : class => GetFirstByPrefix<T>(prefix, int.MaxValue);

    /// <summary>Like <see cref="GetByPrefix{T}(string)"/>, but returns at most <paramref name="count"/> documents.</summary>
    public List<(string Key, T Value)> GetFirstByPrefix<T>(string prefix, int count) where T : class =>
        RunInSession(session => session.FindByPrefix(prefix, count), inTransaction: false)
            .ConvertAll(static document => (document.Key, Deserialize<T>(document.Text)!));

    /// <summary>Replaces a document with the result of a function, in a transaction.</summary>
    /// <param name="change">Gets null if there is no such document. Runs again if the transaction has to be repeated.</param>
    /// <exception cref="BadRequestException">The new document is too long.</exception>
    public T Update<T>(string key, Func<T?, T> change, int maxLength = MaxLength) where T : class => RunInSession(session =>
    {
        var changed = change(Deserialize<T>(session.Find(key)));
        session.Put(key, Serialize(changed, maxLength));
        return changed;
    }, inTransaction: true);

    /// <summary>
    /// Runs changes in a transaction, which stores all of them or none. Until it ends, other requests can't change the documents that it reads or
    /// writes by key.
    /// </summary>
    /// <param name="changes">Has to use the store that it is given. Runs again if another request has changed the same documents first.</param>
    public T RunInTransaction<T>(Func<DocumentStore, T> changes) => RunInSession(changes, inTransaction: true);

    /// <summary>Checks that the store works by writing and reading a test document.</summary>
    public virtual bool CanReadAndWrite()
    {
        try
        {
            // As large as the documents of players, so that the check fails on a disk that has no room left for those.
            Set("health", Convert.ToBase64String(RandomNumberGenerator.GetBytes(HealthCheckBytes)));
            return Get<string>("health") is not null;
        }
        catch (Exception error) when (error is DbException or StorageFullException) { return false; }
    }

    public abstract void Dispose();

    /// <param name="inTransaction">Whether the work needs a transaction. If so, it can run more than once.</param>
    protected abstract T RunInSession<T>(Func<DocumentSession, T> work, bool inTransaction);

    private void Put(string key, string text) => RunInSession(session => session.Put(key, text), inTransaction: false);

    // A session can block other requests. JSON is therefore read and written outside it where possible.
    private static T? Deserialize<T>(string? text) where T : class => text is null ? null : JsonConvert.DeserializeObject<T>(text);

    private static string Serialize(object value, int maxLength)
    {
        var text = JsonConvert.SerializeObject(value);
        return text.Length <= maxLength ? text : throw new BadRequestException("The document is too long");
    }
}

/// <summary>The disk is full. Documents can still be read.</summary>
public sealed class StorageFullException(Exception cause) : Exception($"The disk is full: {cause.Message}", cause);
