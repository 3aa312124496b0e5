using System.Diagnostics;
using System.Globalization;

namespace Quillet.Bench;

/// <summary>What a stored patch adds to a start: one of ten methods is checked and loaded in a fresh process.</summary>
internal static class Patches
{
    private const int Rounds = 7;

    public static void Measure()
    {
        var (warming, loading) = (new double[Rounds], new double[Rounds]);
        for (var i = 0; i < Rounds; i++)
        {
            using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, "patch") { RedirectStandardOutput = true })!;
            warming[i] = double.Parse(process.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture);
            loading[i] = double.Parse(process.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture);
            process.WaitForExit();
            if (process.ExitCode != 0) throw new InvalidOperationException("No patch came into force");
        }
        Console.WriteLine(
            $"patch              {loading.Median():0} ms more at the start for ten methods, after {warming.Median():0} ms beside the opening window");
    }

    /// <summary>This very program is the patch.</summary>
    public static void Load()
    {
        Stage.UseInvariantCulture();
        var data = Directory.CreateTempSubdirectory("quillet-bench-").FullName;
        Stage.Open(new StageOptions { DataFolder = data, Headless = true });
        string publicKey;
        byte[] patch;
        using (var key = PatchSignature.CreateKeyPair())
        {
            publicKey = Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());
            patch = PatchSignature.Sign(key, PlatformUtil.GetVersionName(), File.ReadAllBytes(typeof(Patches).Assembly.Location));
        }
        var start = Stopwatch.GetTimestamp();
        MethodReplacements.WarmUp();
        Say(start);
        start = Stopwatch.GetTimestamp();
        using (var methods = new MethodReplacements(PatchSignature.Verify(publicKey, PlatformUtil.GetVersionName(), patch)!))
        {
            methods.Apply();
            Say(start);
            if (Const.HalloweenBG != "J") throw new InvalidOperationException("The patch isn't in force");
        }
        Stage.Close();
        Directory.Delete(data, recursive: true);
    }

    private static void Say(long start) => Console.WriteLine(Stopwatch.GetElapsedTime(start).TotalMilliseconds.ToString("0.0", CultureInfo.InvariantCulture));

    private static class TenMethods
    {
        [Replaces(typeof(Const), nameof(Const.APP_EMAIL))] public static string A() => "A";
        [Replaces(typeof(Const), nameof(Const.FACEBOOKMAINURL))] public static string B() => "B";
        [Replaces(typeof(Const), nameof(Const.PrivacyPolicyUrl))] public static string C() => "C";
        [Replaces(typeof(Const), nameof(Const.TermsOfServiceUrl))] public static string D() => "D";
        [Replaces(typeof(Const), nameof(Const.OnLinBGURL))] public static string E() => "E";
        [Replaces(typeof(Const), nameof(Const.ServerTimeURL))] public static string F() => "F";
        [Replaces(typeof(Const), nameof(Const.OFFICIALURL))] public static string G() => "G";
        [Replaces(typeof(Const), nameof(Const.NetSurperUrl))] public static string H() => "H";
        [Replaces(typeof(Const), nameof(Const.NetIapUrl))] public static string I() => "I";
        [Replaces(typeof(Const), nameof(Const.HalloweenBG))] public static string J() => "J";
    }
}
