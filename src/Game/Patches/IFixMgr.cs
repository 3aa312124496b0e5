using System.Diagnostics;
using System.Security.Cryptography;

namespace Quillet.Game;

/// <summary>
/// Applies patches, which fix the game without a new version. The stored patch is loaded before the rest of the game starts, and the newest one
/// is downloaded at each start. Patches are disabled if the settings contain no public key.
/// </summary>
public static class IFixMgr
{
    public const string PatchFileName = "GameLogic.patch.bytes";

    private const int DownloadTimeoutSeconds = 30;

    /// <summary>The hash of the active patch, or an empty string.</summary>
    private static readonly PerStage<string> ActiveHash = new(static () => "");

    public static string PatchFolder => Path.Combine(Stage.DataFolder, "IFix") + "/";

    private static string PublicKey => Settings.PatchKey;
    private static string PatchPath => $"{PatchFolder}{PlatformUtil.GetVersionName()}.bytes";

    /// <summary>
    /// The file with the hash of the patch that the game is starting with. <see cref="PatchHolder"/> deletes it when the game has started. If it
    /// still exists at the next start, the game has failed with that patch.
    /// </summary>
    private static string StartingPatchPath => $"{PatchFolder}{PlatformUtil.GetVersionName()}.tried";

    /// <summary>If there is a stored patch, loads the patching library on another thread while the window opens.</summary>
    public static void Prepare()
    {
        if (File.Exists(PatchPath) && PublicKey != "") Task.Run(MethodReplacements.WarmUp);
    }

    public static void Init()
    {
        UseFixCode();
        LoadFixCode();
    }

    /// <summary>Applies the stored patch, unless it is active already or the game has failed to start with it before.</summary>
    public static void UseFixCode() => TryUseStoredPatch(isNew: false);

    /// <summary>Downloads the newest patch. If it is valid, it is stored and applied at once.</summary>
    public static void LoadFixCode()
    {
        if (PublicKey != "") Stage.Web.Send(new Request(Const.PatchRootUrl + PatchFileName) { TimeoutSeconds = DownloadTimeoutSeconds }, OnDownloaded);
    }

    private static void OnDownloaded(Request request)
    {
        if (!request.Succeeded || request.Bytes.Length == 0) return;
        try
        {
            if (PatchSignature.Verify(PublicKey, PlatformUtil.GetVersionName(), request.Bytes) is null)
            {
                Log.Error("IFixManager : the downloaded patch isn't signed for this version of the game, and is ignored");
                return;
            }
            Log.Info("IFixManager : loading GameLogic.patch ...");
            var oldPatch = File.Exists(PatchPath) ? File.ReadAllBytes(PatchPath) : null;
            SafeFile.Write(PatchPath, request.Bytes);
            Log.Info("IFixManager : loading GameLogic.patch finished!");
            if (!TryUseStoredPatch(isNew: true) && oldPatch is not null) SafeFile.Write(PatchPath, oldPatch);
        }
        catch (Exception error) { Log.Error($"IFixManager LoadFixPatch Error: {error}"); }
    }

    /// <summary>Applies the stored patch. Returns whether it is active.</summary>
    /// <param name="isNew">Whether it was downloaded while the game is running.</param>
    private static bool TryUseStoredPatch(bool isNew)
    {
        if (!File.Exists(PatchPath) || PublicKey == "") return false;
        try
        {
            var bytes = File.ReadAllBytes(PatchPath);
            var hash = Convert.ToHexString(SHA256.HashData(bytes));
            if (hash == ActiveHash.Value) return true;
            if (PatchSignature.Verify(PublicKey, PlatformUtil.GetVersionName(), bytes) is not { } assembly)
            {
                File.Delete(PatchPath);
                Log.Error("IFixManager : the stored patch isn't signed for this version of the game, and was deleted");
                return false;
            }
            if (File.Exists(StartingPatchPath) && File.ReadAllText(StartingPatchPath) == hash)
            {
                Log.Warn("IFixManager : the game has failed to start with the stored patch before, so the patch is ignored");
                return false;
            }
            // A new patch isn't tracked: the game has already started, so closing it doesn't mean that the patch is broken.
            if (!isNew) SafeFile.Write(StartingPatchPath, hash);
            ReplaceActivePatch(assembly, hash);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"IFixManager UseFixPatch Error: {error}");
            return false;
        }
    }

    /// <summary>Replaces the active patch. If the new one can't be applied, the old one stays active.</summary>
    private static void ReplaceActivePatch(byte[] assembly, string hash)
    {
        Log.Info("IFixManager : using GameLogic.patch ...");
        var watch = Stopwatch.StartNew();
        var oldHolder = Stage.Persistent.FindDeep<PatchHolder>();
        var oldHash = ActiveHash.Value;
        ActiveHash.Value = hash;
        try
        {
            var patch = new MethodReplacements(assembly);
            oldHolder?.Node.DestroyNow();
            Apply(patch);
        }
        catch
        {
            // No part of the new patch is active, so it can't prevent the game from starting.
            File.Delete(StartingPatchPath);
            if (oldHolder is not null)
            {
                ActiveHash.Value = oldHash;
                if (oldHolder.IsDestroyed) Apply(oldHolder.Patch);
            }
            throw;
        }
        Log.Info($"IFixManager : patch GameLogic.patch, using {watch.ElapsedMilliseconds} ms");
    }

    private static void Apply(MethodReplacements patch)
    {
        patch.Apply();
        Stage.Persistent.Add(new Node("Patch") { Components = [new PatchHolder(patch, StartingPatchPath)] });
    }
}
