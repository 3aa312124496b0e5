using System.Diagnostics;
using System.Security.Cryptography;

namespace Quillet.Game;

/// <summary>
/// Mends the game without a new version: each start fetches the newest patch, and a stored one is loaded before anything else
/// of the game runs. While the settings have no public key there are no patches, and nobody is asked for one.
/// </summary>
public static class IFixMgr
{
    public const string patchName = "GameLogic.patch.bytes";

    private const int TimeOut = 30;

    /// <summary>The fingerprint of the patch that is in force.</summary>
    private static readonly PerStage<string> used = new(static () => "");

    public static string filepath => Path.Combine(Stage.Data, "IFix") + "/";

    private static string PublicKey => Settings.Get("PatchKey");
    private static string Stored => $"{filepath}{PlatformUtil.GetVersionName()}.bytes";
    /// <summary>Names the patch with which the game is just starting, or with which it never got as far as the title.</summary>
    private static string Tried => $"{filepath}{PlatformUtil.GetVersionName()}.tried";

    /// <summary>If there is a patch, gets ready for it while the window opens.</summary>
    public static void Prepare()
    {
        if (File.Exists(Stored) && PublicKey != "") Task.Run(Replacements.WarmUp);
    }

    public static void Init()
    {
        UseFixCode();
        LoadFixCode();
    }

    /// <summary>Loads the stored patch, unless it is in force already or the game died with it before.</summary>
    public static void UseFixCode()
    {
        if (!File.Exists(Stored) || PublicKey == "") return;
        try
        {
            var bytes = File.ReadAllBytes(Stored);
            var fingerprint = Convert.ToHexString(SHA256.HashData(bytes));
            if (fingerprint == used.Value) return;
            if (PatchSeal.Open(PublicKey, PlatformUtil.GetVersionName(), bytes) is not { } assembly)
            {
                File.Delete(Stored);
                Log.Error("IFixManager : the stored patch isn't signed for this game, and was deleted");
                return;
            }
            if (File.Exists(Tried) && File.ReadAllText(Tried) == fingerprint)
            {
                Log.Warn("IFixManager : the game didn't start with this patch, and goes on without it");
                return;
            }
            Use(assembly, fingerprint);
        }
        catch (Exception error) { Log.Error($"IFixManager UseFixPatch Error: {error}"); }
    }

    /// <summary>Asks for the newest patch. A good one is stored, and holds at once.</summary>
    public static void LoadFixCode()
    {
        if (PublicKey != "") Stage.Web.Send(new Request(Const.PatchRootUrl + patchName) { TimeOut = TimeOut }, OnAnswer);
    }

    private static void OnAnswer(Request answer)
    {
        if (!answer.Succeeded || answer.Bytes.Length == 0) return;
        try
        {
            if (PatchSeal.Open(PublicKey, PlatformUtil.GetVersionName(), answer.Bytes) is null)
            {
                Log.Error("IFixManager : the patch that came isn't signed for this game");
                return;
            }
            Log.Info("IFixManager : loading GameLogic.patch ...");
            SafeFile.Write(Stored, answer.Bytes);
            Log.Info("IFixManager : loading GameLogic.patch finished!");
        }
        catch (Exception error)
        {
            Log.Error($"IFixManager LoadFixPatch Error: {error}");
            return;
        }
        UseFixCode();
    }

    private static void Use(byte[] assembly, string fingerprint)
    {
        Log.Info("IFixManager : using GameLogic.patch ...");
        var watch = Stopwatch.StartNew();
        SafeFile.Write(Tried, fingerprint);
        Stage.Kept.FindIn<PatchHolder>()?.Node.DestroyNow();
        used.Value = fingerprint;
        try { Stage.Kept.Add(new Node("Patch") { Components = [new PatchHolder(new Replacements(assembly), Tried)] }); }
        catch
        {
            // Nothing of it is in force, so nothing can come of it.
            File.Delete(Tried);
            throw;
        }
        Log.Info($"IFixManager : patch GameLogic.patch, using {watch.ElapsedMilliseconds} ms");
    }
}
