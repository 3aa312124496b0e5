namespace Quillet.Tests;

/// <summary>Encryption of stored and sent texts. Another program has encrypted the samples, as a round trip would also pass with the wrong cipher.</summary>
public class CipherTests : DataTest
{
    private const string Greeting = "Grüße an 7 Wörter";
    private const string Prices = "{\"NormalHint\":50}";

    [Fact]
    public void KnownTextsAreEncryptedAndDecrypted()
    {
        Assert.Equal("f2jRDAz52ez8ek+u76AxSr63GiiYFB/b", DESEncrypt.DesEncrypt(Greeting));
        Assert.Equal(Greeting, DESEncrypt.DesDecrypt("f2jRDAz52ez8ek+u76AxSr63GiiYFB/b"));

        Assert.Equal("pK4skqv2LLFPFltMpt3Irl/O/CRqXDCd", DESEncrypt.DesEncrypt(DESEncrypt.serverKey, Greeting));
        Assert.Equal(Greeting, DESEncrypt.DesDecrypt(DESEncrypt.serverKey, "pK4skqv2LLFPFltMpt3Irl/O/CRqXDCd"));
        Assert.Equal(24, DESEncrypt.DesDecrypt(DESEncrypt.serverKey, Convert.FromBase64String("pK4skqv2LLFPFltMpt3Irl/O/CRqXDCd")).Length);
        // A text that fills its last block is followed by a block of padding.
        Assert.Equal("e0Em1/SORxJuHXtapy8ysQ==", DESEncrypt.DesEncrypt(DESEncrypt.serverKey, "eight888"));
        // This variant pads with zeros, and needs no additional block.
        Assert.Equal("e0Em1/SORxI=", Convert.ToBase64String(DESEncrypt.DesEncryptECB("eight888"u8.ToArray())));

        Assert.Equal(Prices, DESEncrypt.DesDecryptECB("Jt4iV0VkT4VHJELVJEbMyAXpQiBXU4LT"));
        Assert.Equal(24, DESEncrypt.DesDecryptECB(Convert.FromBase64String("Jt4iV0VkT4VHJELVJEbMyAXpQiBXU4LT")).Length);
    }

    [Fact]
    public void InvalidInputGivesTheTextItselfOrNothing()
    {
        foreach (var plain in new[] { "no Base64!", "YAPL", "" }) Assert.Equal(plain, DESEncrypt.DesDecrypt(plain));
        Assert.Equal("", DESEncrypt.DesDecrypt("another!", "pK4skqv2LLFPFltMpt3Irl/O/CRqXDCd"));
        Assert.Null(DESEncrypt.DesEncrypt("short", "text"));
        Assert.Equal(2, Errors.Count);
        Errors.Clear();
        Assert.Throws<FormatException>(() => DESEncrypt.DesDecryptECB("no Base64!"));
    }

    [Fact]
    public void TextsAreNotEncryptedWithoutKeys()
    {
        WriteContent("config/settings.json", "{}");
        RestartWithManagers();
        Assert.Equal("text", DESEncrypt.DesEncrypt("text"));
        Errors.Clear();
    }
}
