/*
 * Encrypts each text with AES-GCM before it goes into a keyed file in the user's folder, and
 * decrypts it on the way out. Get and Set share one layout, nonce, then tag, then ciphertext,
 * written as Base64, and both take their key from Key, which keeps it in another folder. The name
 * of an entry is authenticated with its text, so a value copied under another name doesn't
 * decrypt.
 */
using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>Texts that never lie open on the disk. <see cref="Key"/> is the one place to change for a system keyring.</summary>
public static class Secrets
{
    private const int NonceSize = 12, TagSize = 16, KeySize = 32;

    private static KeyedFile Values => KeyedFile.In(Device.UserFolder, "secrets", ref Runtime.Current.Secrets);

    public static string? Get(string key)
    {
        if (Values[key] is not { } stored)
            return null;
        try
        {
            var bytes = Convert.FromBase64String(stored).AsSpan();
            // Fewer than 28 stored bytes give a negative length, whose OverflowException is caught
            // below.
            var text = new byte[bytes.Length - NonceSize - TagSize];
            using var cipher = new AesGcm(Key(), TagSize);
            cipher.Decrypt(bytes[..NonceSize], bytes[(NonceSize + TagSize)..], bytes[NonceSize..(NonceSize + TagSize)], text,
                Encoding.UTF8.GetBytes(key));
            return Encoding.UTF8.GetString(text);
        }
        catch (Exception e) when (e is CryptographicException or FormatException or OverflowException or ArgumentException)
        {
            Log.Error("a protected setting can't be read with this user's key and counts as missing");
            return null;
        }
    }

    public static void Set(string key, string value)
    {
        var text = Encoding.UTF8.GetBytes(value);
        var bytes = new byte[NonceSize + TagSize + text.Length].AsSpan();
        // A nonce must not repeat under one key, so each write draws a new one.
        RandomNumberGenerator.Fill(bytes[..NonceSize]);
        using var cipher = new AesGcm(Key(), TagSize);
        cipher.Encrypt(bytes[..NonceSize], text, bytes[(NonceSize + TagSize)..], bytes[NonceSize..(NonceSize + TagSize)],
            Encoding.UTF8.GetBytes(key));
        Values[key] = Convert.ToBase64String(bytes);
    }

    public static void Clear(string key) => Values[key] = null;

    internal static void ClearAll() => Values.Clear();

    private static byte[] Key()
    {
        var key = new byte[KeySize];
        // Both lambdas write into the captured array: the first decodes a known key into it and
        // accepts 32 bytes only, the second fills it at random.
        Private.Once(Path.Combine(Device.KeyFolder, "key"),
            known => Convert.TryFromBase64String(known, key, out var size) && size == KeySize, () =>
        {
            RandomNumberGenerator.Fill(key);
            return Convert.ToBase64String(key);
        });
        return key;
    }
}
