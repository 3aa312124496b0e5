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

    public static string filepath => Path.Combine(Stage.DataFolder, "IFix") + "/";

    private static string PublicKey => Settings.PatchKey;
    private static string Stored => $"{filepath}{PlatformUtil.GetVersionName()}.bytes";
    /// <summary>Names the patch with which the game is just starting, or with which it never got as far as the title.</summary>
    private static string Tried => $"{filepath}{PlatformUtil.GetVersionName()}.tried";

    /// <summary>If there is a patch, gets ready for it while the window opens.</summary>
    public static void Prepare()
    {
        if (File.Exists(Stored) && PublicKey != "") Task.Run(MethodReplacements.WarmUp);
    }

    public static void Init()
    {
        UseFixCode();
        LoadFixCode();
    }

    /// <summary>Loads the stored patch, unless it is in force already or the game died with it before.</summary>
    public static void UseFixCode() => UseStored(hasJustCome: false);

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
            if (PatchSignature.Verify(PublicKey, PlatformUtil.GetVersionName(), answer.Bytes) is null)
            {
                Log.Error("IFixManager : the patch that came isn't signed for this game");
                return;
            }
            Log.Info("IFixManager : loading GameLogic.patch ...");
            var before = File.Exists(Stored) ? File.ReadAllBytes(Stored) : null;
            SafeFile.Write(Stored, answer.Bytes);
            Log.Info("IFixManager : loading GameLogic.patch finished!");
            if (!UseStored(hasJustCome: true) && before is not null) SafeFile.Write(Stored, before);
        }
        catch (Exception error) { Log.Error($"IFixManager LoadFixPatch Error: {error}"); }
    }

    /// <summary>Answers whether it is in force.</summary>
    private static bool UseStored(bool hasJustCome)
    {
        if (!File.Exists(Stored) || PublicKey == "") return false;
        try
        {
            var bytes = File.ReadAllBytes(Stored);
            var fingerprint = Convert.ToHexString(SHA256.HashData(bytes));
            if (fingerprint == used.Value) return true;
            if (PatchSignature.Verify(PublicKey, PlatformUtil.GetVersionName(), bytes) is not { } assembly)
            {
                File.Delete(Stored);
                Log.Error("IFixManager : the stored patch isn't signed for this game, and was deleted");
                return false;
            }
            if (File.Exists(Tried) && File.ReadAllText(Tried) == fingerprint)
            {
                Log.Warn("IFixManager : the game didn't start with this patch, and goes on without it");
                return false;
            }
            // Whoever ends a game that runs says nothing about a patch that has come a moment ago.
            if (!hasJustCome) SafeFile.Write(Tried, fingerprint);
            Use(assembly, fingerprint);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"IFixManager UseFixPatch Error: {error}");
            return false;
        }
    }

    /// <summary>One that can't be loaded leaves the one before it in force.</summary>
    private static void Use(byte[] assembly, string fingerprint)
    {
        Log.Info("IFixManager : using GameLogic.patch ...");
        var watch = Stopwatch.StartNew();
        var (holder, before) = (Stage.Persistent.FindDeep<PatchHolder>(), used.Value);
        used.Value = fingerprint;
        try
        {
            var patch = new MethodReplacements(assembly);
            holder?.Node.DestroyNow();
            Hold(patch);
        }
        catch
        {
            // Nothing of it is in force, so nothing can come of it.
            File.Delete(Tried);
            if (holder is not null)
            {
                used.Value = before;
                if (holder.Destroyed) Hold(holder.Patch);
            }
            throw;
        }
        Log.Info($"IFixManager : patch GameLogic.patch, using {watch.ElapsedMilliseconds} ms");
    }

    private static void Hold(MethodReplacements patch)
    {
        patch.Apply();
        Stage.Persistent.Add(new Node("Patch") { Components = [new PatchHolder(patch, Tried)] });
    }
}
