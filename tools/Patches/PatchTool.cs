using System.Security.Cryptography;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Quillet.Game;

namespace Quillet.Tools.Patches;

/// <summary>Makes what mends a game that players already have: a pair of keys, and patches signed with the private one.</summary>
public static class PatchTool
{
    /// <summary>What every source of a patch may use without saying so.</summary>
    private const string Usings = """
        global using System;
        global using System.Collections.Generic;
        global using System.Linq;
        global using Quillet.Engine;
        global using Quillet.Game;
        global using static Quillet.Game.Shortcuts;
        """;

    internal static int MakeKey(string[] args)
    {
        if (args is not [var file]) return Refuse("patch-key FILE: where the private key goes");
        if (File.Exists(file)) return Refuse($"{file} is there already, and the games that know its key would be lost with it");
        if (IsInRepository(file)) return Refuse("The private key doesn't belong into a repository");
        using var key = PatchSignature.CreateKeyPair();
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var writer = new StreamWriter(file, options)) writer.Write(key.ExportPkcs8PrivateKeyPem());
        Console.WriteLine($"""
            Keep {file} where only you can read it. The public key goes into content/config/settings.json:
              "PatchKey": "{Convert.ToBase64String(key.ExportSubjectPublicKeyInfo())}",
            """);
        return 0;
    }

    internal static int Make(string[] args)
    {
        if (args is not [var keyFile, var folder, _, ..])
            return Refuse("patch KEY FOLDER SOURCE...: signs with that key, and puts the patch of these C# files into that folder");
        using var key = ECDsa.Create();
        try
        {
            key.ImportFromPem(File.ReadAllText(keyFile));
            var patch = PatchSignature.Sign(key, PlatformUtil.GetVersionName(), Compile([.. args[2..].Select(File.ReadAllText)]));
            var file = Path.Combine(Directory.CreateDirectory(folder).FullName, IFixMgr.patchName);
            File.WriteAllBytes(file, patch);
            Console.WriteLine($"{file}: {patch.Length:N0} bytes for version {PlatformUtil.GetVersionName()}");
            return 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException) { return Refuse(error.Message); }
        catch (ArgumentException) { return Refuse($"{keyFile} holds no key"); }
    }

    /// <summary>An assembly of these sources, for the game as it is built beside this tool.</summary>
    /// <exception cref="InvalidDataException">With the compiler's words.</exception>
    public static byte[] Compile(params string[] sources)
    {
        var known = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator);
        var compilation = CSharpCompilation.Create($"Patch-{Guid.NewGuid():N}",
            sources.Prepend(Usings).Select(static source => CSharpSyntaxTree.ParseText(source)),
            known.Select(static path => MetadataReference.CreateFromFile(path)),
            new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary, optimizationLevel: OptimizationLevel.Release,
                nullableContextOptions: NullableContextOptions.Enable));
        using var assembly = new MemoryStream();
        var result = compilation.Emit(assembly);
        if (result.Success) return assembly.ToArray();
        throw new InvalidDataException(string.Join('\n', result.Diagnostics.Where(static one => one.Severity == DiagnosticSeverity.Error)));
    }

    private static bool IsInRepository(string file)
    {
        for (var at = Path.GetDirectoryName(Path.GetFullPath(file)); at is not null; at = Path.GetDirectoryName(at))
            if (Path.Exists(Path.Combine(at, ".git"))) return true;
        return false;
    }

    private static int Refuse(string why)
    {
        Console.Error.WriteLine(why);
        return 2;
    }
}
