using System.Diagnostics;
using System.Globalization;

namespace Quillet.Bench;

/// <summary>
/// Measures how much longer the game takes to start if it has to load a patch that replaces ten methods. Each measurement needs a new process.
/// </summary>
internal static class Patches
{
    private const int RoundCount = 7;

    public static void Measure()
    {
        var warmUpTimes = new double[RoundCount];
        var loadTimes = new double[RoundCount];
        for (var i = 0; i < RoundCount; i++)
        {
            using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, "patch") { RedirectStandardOutput = true })!;
            warmUpTimes[i] = ReadTime(process);
            loadTimes[i] = ReadTime(process);
            process.WaitForExit();
            if (process.ExitCode != 0) throw new InvalidOperationException("No patch came into force");
        }
        Measurement.Print(
            "patch", $"{loadTimes.Median():0} ms more at the start for ten methods, after {warmUpTimes.Median():0} ms beside the opening window");
    }

    /// <summary>
    /// Measures how long loading the patch takes. Runs in a new process. This program itself serves as the patch, because it contains the methods
    /// that replace others (<see cref="AddressReplacements"/>).
    /// </summary>
    public static void MeasureInThisProcess()
    {
        Stage.UseInvariantCulture();
        using var dataFolder = new TemporaryFolder();
        Stage.Open(new StageOptions { DataFolder = dataFolder.Path, IsHeadless = true });
        var version = PlatformUtil.GetVersionName();
        using var key = PatchSignature.CreateKeyPair();
        var publicKey = Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());
        var thisProgram = File.ReadAllBytes(typeof(Patches).Assembly.Location);
        var patch = PatchSignature.Sign(key, version, thisProgram);

        PrintTime(Measurement.GetDuration(MethodReplacements.WarmUp));
        var start = Stopwatch.GetTimestamp();
        using (var methods = new MethodReplacements(PatchSignature.Verify(publicKey, version, patch)!))
        {
            methods.Apply();
            PrintTime(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            if (Const.ActivityBackgroundsUrl != AddressReplacements.ActivityBackgrounds()) throw new InvalidOperationException("The patch isn't in force");
        }
        Stage.Close();
    }

    private static double ReadTime(Process process) => double.Parse(process.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture);

    /// <summary>Prints the result. <see cref="Measure"/> runs this program as a second process, and reads what it prints.</summary>
    private static void PrintTime(double milliseconds) => Console.WriteLine(milliseconds.ToString("0.0", CultureInfo.InvariantCulture));

    /// <summary>The ten methods of the patch. Each replaces the getter of an address, and returns a letter instead.</summary>
    private static class AddressReplacements
    {
        [Replaces(typeof(Const), nameof(Const.APP_EMAIL))] public static string SupportEmail() => "A";
        [Replaces(typeof(Const), nameof(Const.FACEBOOKMAINURL))] public static string CommunityPage() => "B";
        [Replaces(typeof(Const), nameof(Const.PrivacyPolicyUrl))] public static string PrivacyPolicy() => "C";
        [Replaces(typeof(Const), nameof(Const.TermsOfServiceUrl))] public static string TermsOfService() => "D";
        [Replaces(typeof(Const), nameof(Const.BackgroundListUrl))] public static string BackgroundList() => "E";
        [Replaces(typeof(Const), nameof(Const.ServerTimeURL))] public static string ServerTime() => "F";
        [Replaces(typeof(Const), nameof(Const.OFFICIALURL))] public static string Configuration() => "G";
        [Replaces(typeof(Const), nameof(Const.NetSurperUrl))] public static string Segments() => "H";
        [Replaces(typeof(Const), nameof(Const.ShopConfigUrl))] public static string ShopConfiguration() => "I";
        [Replaces(typeof(Const), nameof(Const.ActivityBackgroundsUrl))] public static string ActivityBackgrounds() => "J";
    }
}
