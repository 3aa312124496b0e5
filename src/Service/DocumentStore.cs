using System.Data.Common;
using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// All that the service keeps: JSON documents under text keys, such as "room/7/3". Nobody else knows how they are stored: in a file,
/// or in a database that several servers share.
/// </summary>
public abstract class DocumentStore : IDisposable
{
    /// <summary>In letters. A few times what an honest game has to keep under one key, also where that grows from call to call.</summary>
    public const int MaxLength = 64 * 1024;
    private const int TrialBytes = 6000, Threads = 100;

    /// <summary>
    /// For a process in which many ask at once. Each keeps a thread until the answer comes,
    /// and what a store says can need threads too: without them nothing moves for seconds.
    /// </summary>
    public static void ReserveThreads() => ThreadPool.SetMinThreads(Threads, Threads);

    /// <summary>None if there is no such document.</summary>
    public T? Get<T>(string key) where T : class => Read<T>(RunInSession(session => session.Find(key), alone: false));

    /// <exception cref="BadRequestException">It is longer than anything that players keep.</exception>
    public void Set(string key, object value) => Put(key, Write(value, MaxLength));

    /// <summary>Keeps what isn't a player's but the service's own, however long it is.</summary>
    public void SetUnlimited(string key, string text) => Put(key, Write(text, int.MaxValue));

    public void Delete(string key) => RunInSession(session => session.Remove(key), alone: false);

    /// <summary>Deletes it so that the disk has nothing of it left when this returns.</summary>
    public virtual void DeleteSecurely(string key) => Delete(key);

    /// <summary>Those whose keys stand from the first on before the second.</summary>
    public void DeleteRange(string from, string before) => RunInSession(session => session.RemoveRange(from, before), alone: false);

    /// <summary>How many keys stand from the first on before the second.</summary>
    public int Count(string from, string before) => RunInSession(session => session.CountRange(from, before), alone: false);

    /// <summary>The documents whose keys begin so, in the order of their keys.</summary>
    public List<(string Key, T Value)> GetByPrefix<T>(string start) where T : class => GetFirstByPrefix<T>(start, int.MaxValue);

    /// <summary>No more than so many of them.</summary>
    public List<(string Key, T Value)> GetFirstByPrefix<T>(string start, int count) where T : class =>
        RunInSession(session => session.FindByPrefix(start, count), alone: false).ConvertAll(static one => (one.Key, Read<T>(one.Text)!));

    /// <summary>Reads a document, or gets none, and keeps what it becomes. Nobody else comes in between.</summary>
    /// <param name="change">It may be made anew when somebody else was faster.</param>
    /// <exception cref="BadRequestException">What it becomes is too long.</exception>
    public T Change<T>(string key, Func<T?, T> change, int longest = MaxLength) where T : class => RunInSession(session =>
    {
        var changed = change(Read<T>(session.Find(key)));
        session.Put(key, Write(changed, longest));
        return changed;
    }, alone: true);

    /// <summary>Stores several changes together or not at all. Documents that they read or write by key can't be changed by other requests meanwhile.</summary>
    /// <param name="changes">Has to use the documents that it is given. Runs again if another request was faster.</param>
    public T RunInTransaction<T>(Func<DocumentStore, T> changes) => RunInSession(changes, alone: true);

    /// <summary>Whether they can be read and written.</summary>
    public virtual bool CanReadAndWrite()
    {
        try
        {
            // As large as what players keep, so that it finds no room either where they find none.
            Set("health", Convert.ToBase64String(RandomNumberGenerator.GetBytes(TrialBytes)));
            return Get<string>("health") is not null;
        }
        catch (Exception error) when (error is DbException or StorageFullException) { return false; }
    }

    public abstract void Dispose();

    /// <param name="alone">In a transaction into which nobody else comes.</param>
    protected abstract T RunInSession<T>(Func<DocumentSession, T> work, bool alone);

    private void Put(string key, string text) => RunInSession(session => session.Put(key, text), alone: false);

    // Whoever has the documents for themselves keeps the others waiting. So texts are read and written before and after that, where it can be.
    private static T? Read<T>(string? text) where T : class => text is null ? null : JsonConvert.DeserializeObject<T>(text);

    private static string Write(object value, int longest) =>
        JsonConvert.SerializeObject(value) is var text && text.Length <= longest ? text : throw new BadRequestException("Nobody has so much to keep");
}

/// <summary>The disk is full. What is there can still be read.</summary>
public sealed class StorageFullException(Exception why) : Exception($"There is no room for more: {why.Message}", why);
