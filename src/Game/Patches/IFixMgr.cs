using System.Diagnostics;
using System.Security.Cryptography;

namespace Quillet.Game;

/// <summary>
/// Downloads and applies patches, which fix errors without a new version of the game. The stored patch is applied before the rest of the game starts,
/// and the newest one is downloaded at each start. Patches are disabled if the settings contain no public key.
/// </summary>
public static class IFixMgr
{
    public const string PatchFileName = "GameLogic.patch.bytes";

    private const int DownloadTimeoutSeconds = 30;

    /// <summary>The hash of the patch that is applied; empty if there is none.</summary>
    private static readonly PerStage<string> ActiveHash = new(static () => "");

    public static string PatchFolder => Path.Combine(Stage.DataFolder, "IFix") + "/";

    private static string PublicKey => Settings.PatchKey;
    private static string PatchPath => $"{PatchFolder}{PlatformUtil.GetVersionName()}.bytes";

    /// <summary>
    /// A file with the hash of the patch with which the game is starting. <see cref="PatchHolder"/> deletes the file when the game has started. If the
    /// file is still there at the next start, the game has failed to start, and the patch isn't applied again.
    /// </summary>
    private static string StartingPatchPath => $"{PatchFolder}{PlatformUtil.GetVersionName()}.tried";

    /// <summary>If there is a stored patch, loads the patching library on another thread, to save time at the start.</summary>
    public static void Prepare()
    {
        if (File.Exists(PatchPath) && PublicKey != "") Task.Run(MethodReplacements.WarmUp);
    }

    public static void Init()
    {
        UseFixCode();
        LoadFixCode();
    }

    /// <summary>Applies the stored patch, unless it is already active. A patch with which the game has failed to start is skipped.</summary>
    public static void UseFixCode() => TryUseStoredPatch(isNew: false);

    /// <summary>Downloads the newest patch. If it is valid, the patch is stored and applied at once.</summary>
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

    /// <summary>Applies the stored patch. Returns whether the patch is now active.</summary>
    /// <param name="isNew">Whether the patch has just been downloaded, while the game was already running.</param>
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
            // Mark a stored patch as being tried, because it could prevent the game from starting. A new patch needs no mark, because the game has
            // already started.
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

    /// <summary>Applies a new patch in place of the current one. If that fails, the current patch stays active.</summary>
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
            // Remove the mark that the new patch is being tried. No part of the patch is active, so it can't prevent the game from starting.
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
