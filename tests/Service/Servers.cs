using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Security.Cryptography;
using System.Text;

namespace Quillet.Tests.Service;

/// <summary>Two servers as a proxy puts them before everybody: who doesn't reach the one is sent to the other.</summary>
internal sealed class Servers(ServerProcess[] all, string cipher) : IDisposable
{
    private readonly HttpClient web = new(new SocketsHttpHandler { MaxConnectionsPerServer = 100 });
    private readonly ConcurrentBag<(float Milliseconds, bool Whole)> waits = [];
    private readonly ConcurrentDictionary<string, int> faults = [], ordered = [];
    /// <summary>Odd while something is broken on purpose.</summary>
    private volatile int breaks;

    /// <summary>What went wrong while nothing was broken on purpose.</summary>
    public IReadOnlyDictionary<string, int> Faults => faults;

    public string Report
    {
        get
        {
            var (all, whole) = (Sorted(static _ => true), Sorted(static wait => wait.Whole));
            return $"{all.Length} answers, half of them within {all[all.Length / 2]:0} ms, "
                + $"99 of 100 within {all[all.Length * 99 / 100]:0} ms ({whole[whole.Length * 99 / 100]:0} ms while nothing was broken); "
                + $"none for {ordered.Values.Sum()} questions while something was broken: {string.Join(", ", ordered)}";
        }
    }

    /// <summary>How many milliseconds half of the answers took, and 99 of 100, since this was asked last.</summary>
    public (float Half, float Most) TakeLatencies()
    {
        var sorted = Sorted(static _ => true);
        waits.Clear();
        return sorted.Length == 0 ? default : (sorted[sorted.Length / 2], sorted[sorted.Length * 99 / 100]);
    }

    private float[] Sorted(Func<(float Milliseconds, bool Whole), bool> which) => [.. waits.Where(which).Select(static wait => wait.Milliseconds).Order()];

    /// <summary>Answers that fail meanwhile are no faults.</summary>
    public async Task RunOutage(Func<Task> work)
    {
        Interlocked.Increment(ref breaks);
        await work();
        await Task.Delay(TimeSpan.FromSeconds(2));
        Interlocked.Increment(ref breaks);
    }

    /// <summary>None if there is no good answer.</summary>
    /// <param name="player">Each has an address of its own.</param>
    public async Task<string?> Send(HttpMethod method, string path, HttpContent? content, string secret, int player)
    {
        var (start, before) = (Stopwatch.GetTimestamp(), breaks);
        var fault = "";
        foreach (var server in new[] { all[player % all.Length], all[(player + 1) % all.Length] })
        {
            // It isn't disposed, since a second server may get the same content.
            var question = new HttpRequestMessage(method, server.Address + path) { Content = content };
            question.Headers.Add("X-Forwarded-For", $"10.{player >> 16}.{player >> 8 & 255}.{player & 255}");
            if (secret != "") question.Headers.Authorization = new("Bearer", secret);
            try
            {
                using var answer = await web.SendAsync(question);
                var text = await answer.Content.ReadAsStringAsync();
                waits.Add(((float)Stopwatch.GetElapsedTime(start).TotalMilliseconds, before == breaks && before % 2 == 0));
                if (answer.StatusCode == HttpStatusCode.OK) return text;
                fault = $"{path.Split('?')[0]} {(int)answer.StatusCode}";
                break;
            }
            catch (HttpRequestException error) when (error.HttpRequestError == HttpRequestError.ConnectionError)
            {
                fault = $"{path.Split('?')[0]} can't be reached";
            }
            catch (Exception error) when (error is HttpRequestException or IOException or OperationCanceledException)
            {
                fault = $"{path.Split('?')[0]} {error.GetBaseException().GetType().Name}";
                break;
            }
        }
        (before == breaks && before % 2 == 0 ? faults : ordered).AddOrUpdate(fault, 1, static (_, count) => count + 1);
        return null;
    }

    /// <summary>A segment's name or address.</summary>
    public string Decipher(string hidden)
    {
        using var des = DES.Create();
        des.Key = Encoding.UTF8.GetBytes(cipher);
        return Encoding.UTF8.GetString(des.DecryptEcb(Convert.FromBase64String(hidden), PaddingMode.Zeros)).TrimEnd('\0');
    }

    public void Dispose()
    {
        foreach (var server in all) server.Dispose();
        web.Dispose();
    }
}
