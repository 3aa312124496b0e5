using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Security.Cryptography;
using System.Text;

namespace Quillet.Tests.Service;

/// <summary>
/// Sends requests to several servers like a proxy: if one can't be reached, the next one gets the request. Records response times and errors.
/// </summary>
internal sealed class ServerPool(ServerProcess[] all, string cipher) : IDisposable
{
    private readonly HttpClient web = new(new SocketsHttpHandler { MaxConnectionsPerServer = 100 });
    private readonly ConcurrentBag<(float Milliseconds, bool IsNormal)> latencies = [];

    /// <summary>Errors by their descriptions, outside and during outages.</summary>
    private readonly ConcurrentDictionary<string, int> faults = [], outageFaults = [];

    /// <summary>Counts starts and ends of outages, so it is odd during an outage.</summary>
    private volatile int outageChanges;

    /// <summary>Errors while no outage was simulated, with their numbers.</summary>
    public IReadOnlyDictionary<string, int> Faults => faults;

    public string Report
    {
        get
        {
            var (all, normal) = (GetSortedLatencies(static _ => true), GetSortedLatencies(static latency => latency.IsNormal));
            return $"{all.Length} responses, half of them within {all[all.Length / 2]:0} ms, "
                + $"99 of 100 within {all[all.Length * 99 / 100]:0} ms ({normal[normal.Length * 99 / 100]:0} ms outside outages); "
                + $"{outageFaults.Values.Sum()} requests failed during outages: {string.Join(", ", outageFaults)}";
        }
    }

    /// <summary>Returns the median and the 99th percentile of response times in milliseconds, since the last call.</summary>
    public (float Half, float Most) TakeLatencies()
    {
        var sorted = GetSortedLatencies(static _ => true);
        latencies.Clear();
        return sorted.Length == 0 ? default : (sorted[sorted.Length / 2], sorted[sorted.Length * 99 / 100]);
    }

    private float[] GetSortedLatencies(Func<(float Milliseconds, bool IsNormal), bool> condition) =>
        [.. latencies.Where(condition).Select(static latency => latency.Milliseconds).Order()];

    /// <summary>Simulates an outage. Requests that fail during it don't count as <see cref="Faults"/>.</summary>
    public async Task RunOutage(Func<Task> cause)
    {
        Interlocked.Increment(ref outageChanges);
        await cause();
        await Task.Delay(TimeSpan.FromSeconds(2));
        Interlocked.Increment(ref outageChanges);
    }

    /// <summary>Returns the text of a successful response, otherwise null.</summary>
    /// <param name="player">The player's number, which determines the first server and the IP address.</param>
    public async Task<string?> Send(HttpMethod method, string path, HttpContent? content, string secret, int player)
    {
        var start = Stopwatch.GetTimestamp();
        var changesBefore = outageChanges;
        var fault = "";
        foreach (var server in new[] { all[player % all.Length], all[(player + 1) % all.Length] })
        {
            // The request isn't disposed, since that would dispose its content, which a second server may get.
            var request = new HttpRequestMessage(method, server.Address + path) { Content = content };
            request.Headers.Add("X-Forwarded-For", $"10.{player >> 16}.{player >> 8 & 255}.{player & 255}");
            if (secret != "") request.Headers.Authorization = new("Bearer", secret);
            try
            {
                using var response = await web.SendAsync(request);
                var text = await response.Content.ReadAsStringAsync();
                latencies.Add(((float)Stopwatch.GetElapsedTime(start).TotalMilliseconds, changesBefore == outageChanges && changesBefore % 2 == 0));
                if (response.StatusCode == HttpStatusCode.OK) return text;
                fault = $"{path.Split('?')[0]} {(int)response.StatusCode}";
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
        (changesBefore == outageChanges && changesBefore % 2 == 0 ? faults : outageFaults).AddOrUpdate(fault, 1, static (_, count) => count + 1);
        return null;
    }

    /// <summary>Decrypts the name or the address of a segment.</summary>
    public string Decipher(string encrypted)
    {
        using var des = DES.Create();
        des.Key = Encoding.UTF8.GetBytes(cipher);
        return Encoding.UTF8.GetString(des.DecryptEcb(Convert.FromBase64String(encrypted), PaddingMode.Zeros)).TrimEnd('\0');
    }

    public void Dispose()
    {
        foreach (var server in all) server.Dispose();
        web.Dispose();
    }
}
