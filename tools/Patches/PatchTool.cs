/*
 * Holds two commands, which return 0 on success and 2 after printing an error. The first creates a
 * key pair, stores the private key in a new file and prints the public key for the game's
 * settings. The second needs that private key: it compiles C# sources in memory, signs the
 * resulting assembly together with the version name of the game, and writes the patch to a folder.
 */
using System.Security.Cryptography;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Quillet.Game;

namespace Quillet.Tools.Patches;

/// <summary>Creates signed patches for installed games, and the key pair that signs them.</summary>
public static class PatchTool
{
    /// <summary>These usings are added to every patch.</summary>
    private const string Usings = """
        global using System;
        global using System.Collections.Generic;
        global using System.Linq;
        global using Quillet.Engine;
        global using Quillet.Game;
        global using static Quillet.Game.Shortcuts;
        """;

    internal static int CreateKey(string[] args)
    {
        if (args is not [var file]) return Fail("Usage: patch-key FILE. Writes a new private key to FILE.");
        if (File.Exists(file)) return Fail($"{file} already exists. Without its key, installed games couldn't be patched any more.");
        if (IsInRepository(file)) return Fail("Choose a folder outside the repository: the private key must not be committed.");
        using var key = PatchSignature.CreateKeyPair();
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        // The mode applies from the moment the file is created, so other users can't read the key
        // even briefly. Setting it on Windows would throw.
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        // CreateNew throws if the file has appeared since the check above, so a key is never
        // overwritten. The inner using closes the file before the public key is printed.
        using (var writer = new StreamWriter(file, options)) writer.Write(key.ExportPkcs8PrivateKeyPem());
        Console.WriteLine($"""
            Keep {file} where only you can read it. The public key goes into content/config/settings.json:
              "PatchKey": "{Convert.ToBase64String(key.ExportSubjectPublicKeyInfo())}",
            """);
        return 0;
    }

    internal static int CreatePatch(string[] args)
    {
        // The discard demands at least one source; args[2..] below takes it and all that follow.
        if (args is not [var keyFile, var folder, _, ..])
            return Fail("Usage: patch KEY FOLDER SOURCE... Compiles the C# files, signs them with the private key and writes the patch to FOLDER.");
        using var key = ECDsa.Create();
        try
        {
            // Imported before compiling, so a file without a key is reported first, through the
            // ArgumentException below.
            key.ImportFromPem(File.ReadAllText(keyFile));
            var patch = PatchSignature.Sign(key, PlatformUtil.GetVersionName(), Compile([.. args[2..].Select(File.ReadAllText)]));
            var file = Path.Combine(Directory.CreateDirectory(folder).FullName, IFixMgr.PatchFileName);
            File.WriteAllBytes(file, patch);
            Console.WriteLine($"{file}: {patch.Length:N0} bytes for version {PlatformUtil.GetVersionName()}");
            return 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException) { return Fail(error.Message); }
        catch (ArgumentException) { return Fail($"{keyFile} contains no valid private key"); }
    }

    /// <summary>Compiles sources to an assembly. It references the version of the game that this tool was built with.</summary>
    /// <exception cref="InvalidDataException">The sources have errors. The message lists them.</exception>
    public static byte[] Compile(params string[] sources)
    {
        // The runtime provides this list of assembly paths, which covers the framework and the
        // assemblies this tool depends on, the game among them.
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator);
        // The GUID gives each patch its own assembly name, even for unchanged sources. The usings
        // form a separate syntax tree: being global they reach all sources, and the line numbers
        // in error messages stay those of the source files.
        var compilation = CSharpCompilation.Create($"Patch-{Guid.NewGuid():N}",
            sources.Prepend(Usings).Select(static source => CSharpSyntaxTree.ParseText(source)),
            references.Select(static path => MetadataReference.CreateFromFile(path)),
            new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary, optimizationLevel: OptimizationLevel.Release,
                nullableContextOptions: NullableContextOptions.Enable));
        using var assembly = new MemoryStream();
        var result = compilation.Emit(assembly);
        // Warnings don't make a compilation fail, and the message below leaves them out.
        if (result.Success) return assembly.ToArray();
        throw new InvalidDataException(string.Join('\n', result.Diagnostics.Where(static diagnostic => diagnostic.Severity == DiagnosticSeverity.Error)));
    }

    private static bool IsInRepository(string file)
    {
        // Climbs from the file's folder to the root, where GetDirectoryName returns null. For
        // /a/b/key.pem it looks in /a/b, /a and /. Path.Exists also accepts a .git that is a file,
        // as in a worktree.
        for (var folder = Path.GetDirectoryName(Path.GetFullPath(file)); folder is not null; folder = Path.GetDirectoryName(folder))
            if (Path.Exists(Path.Combine(folder, ".git"))) return true;
        return false;
    }

    /// <summary>
    /// Returns the exit code, so that callers can report and leave in one statement.
    /// </summary>
    private static int Fail(string message)
    {
        Console.Error.WriteLine(message);
        return 2;
    }
}
