using System.Diagnostics;
using System.Security.Cryptography;

namespace Quillet.Game;

/// <summary>
/// Downloads and applies patches, which fix errors without a new version of the game. The stored patch is applied before the rest of the game starts,
/// and the newest one is downloaded at each start. Patches are disabled if the settings contain no public key. In a game that has been open for long,
/// .NET may have copied short methods into their callers. A new patch doesn't reach these copies until the game is started again.
/// </summary>
public static class IFixMgr
{
    public const string PatchFileName = "GameLogic.patch.bytes";

    private const int DownloadTimeoutSeconds = 30;

    /// <summary>The hash of the patch that is applied; empty if there is none.</summary>
    private static readonly PerStage<string> ActivePatchHash = new(static () => "");

    private static bool IsEnabled => Settings.PatchKey != "";
    private static string GameVersion => PlatformUtil.GetVersionName();

    /// <summary>If there is a stored patch, loads the patching library on another thread, to save time at the start.</summary>
    public static void Prepare()
    {
        if (IsEnabled && StoredPatch.Exists) Task.Run(MethodReplacements.WarmUp);
    }

    /// <summary>Applies the stored patch, and then downloads the newest one.</summary>
    public static void Init()
    {
        UseFixCode();
        LoadFixCode();
    }

    /// <summary>Applies the stored patch, unless it is already active. A patch with which the game has failed to start is skipped.</summary>
    public static void UseFixCode() => TryApplyStoredPatch(isNew: false);

    /// <summary>Downloads the newest patch. If it is valid, the patch is stored and applied at once.</summary>
    public static void LoadFixCode()
    {
        if (!IsEnabled) return;
        var request = new Request(Const.PatchRootUrl + PatchFileName) { TimeoutSeconds = DownloadTimeoutSeconds };
        Stage.Web.Send(request, OnDownloaded);
    }

    private static void OnDownloaded(Request request)
    {
        if (!request.Succeeded || request.Bytes.Length == 0) return;
        try
        {
            if (FindAssembly(request.Bytes) is null)
            {
                Log.Error("IFixManager : the downloaded patch isn't signed for this version of the game, and is ignored");
                return;
            }
            Log.Info("IFixManager : loading GameLogic.patch ...");
            var oldPatch = StoredPatch.Exists ? StoredPatch.Read() : null;
            StoredPatch.Write(request.Bytes);
            Log.Info("IFixManager : loading GameLogic.patch finished!");

            var isActive = TryApplyStoredPatch(isNew: true);
            if (!isActive && oldPatch is not null) StoredPatch.Write(oldPatch);
        }
        catch (Exception error) { Log.Error($"IFixManager LoadFixPatch Error: {error}"); }
    }

    /// <summary>Applies the stored patch. Returns whether the patch is now active.</summary>
    /// <param name="isNew">Whether the patch has just been downloaded, while the game was already running.</param>
    private static bool TryApplyStoredPatch(bool isNew)
    {
        if (!IsEnabled || !StoredPatch.Exists) return false;
        try
        {
            var patch = StoredPatch.Read();
            var hash = Convert.ToHexString(SHA256.HashData(patch));
            if (hash == ActivePatchHash.Value) return true;

            if (FindAssembly(patch) is not { } assembly)
            {
                StoredPatch.Delete();
                Log.Error("IFixManager : the stored patch isn't signed for this version of the game, and was deleted");
                return false;
            }
            if (StoredPatch.IsMarked(hash))
            {
                Log.Warn("IFixManager : the game has failed to start with the stored patch before, so the patch is ignored");
                return false;
            }

            // Mark a stored patch, because it could prevent the game from starting. A new patch needs no mark, because the game has already started.
            if (!isNew) StoredPatch.Mark(hash);
            ReplaceActivePatch(assembly, hash);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"IFixManager UseFixPatch Error: {error}");
            return false;
        }
    }

    /// <summary>Returns the assembly in a patch file; null if the patch isn't signed for this version of the game.</summary>
    private static byte[]? FindAssembly(byte[] patch) => PatchSignature.Verify(Settings.PatchKey, GameVersion, patch);

    /// <summary>Applies a new patch in place of the current one. If that fails, the current patch stays active.</summary>
    private static void ReplaceActivePatch(byte[] assembly, string hash)
    {
        Log.Info("IFixManager : using GameLogic.patch ...");
        var watch = Stopwatch.StartNew();
        var oldHolder = Stage.Persistent.FindDeep<PatchHolder>();
        var oldHash = ActivePatchHash.Value;
        ActivePatchHash.Value = hash;
        try
        {
            var replacements = new MethodReplacements(assembly);
            oldHolder?.Node.DestroyNow();
            Apply(replacements);
        }
        catch
        {
            // No part of the new patch is active, so it can't prevent the game from starting.
            StoredPatch.RemoveMark();
            if (oldHolder is not null)
            {
                ActivePatchHash.Value = oldHash;
                if (oldHolder.IsDestroyed) Apply(oldHolder.Patch);
            }
            throw;
        }
        Log.Info($"IFixManager : patch GameLogic.patch, using {watch.ElapsedMilliseconds} ms");
    }

    private static void Apply(MethodReplacements replacements)
    {
        replacements.Apply();
        Stage.Persistent.Add(new Node("Patch") { Components = [new PatchHolder(replacements)] });
    }
}
