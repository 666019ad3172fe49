/*
 * Draws a QR code into a texture of exactly the requested size, with whole pixels per module and
 * the remainder spread as a white border.
 */
using QRCoder;

namespace Client;

/// <summary>Pictures to be scanned for logging in on a computer.</summary>
public class PCLogin
{
    /// <summary>The frame of blank modules that the coder leaves, and the one that is shown.</summary>
    private const int Frame = 4, Margin = 1;

    public Texture GenerateQRImageConstantSize(string content, int width, int height)
    {
        using var coder = new QRCodeGenerator();
        using var code = coder.CreateQrCode(content, QRCodeGenerator.ECCLevel.L, forceUtf8: true);
        var modules = code.ModuleMatrix;
        // A matrix of 29 modules, frame included, gives 23 shown ones; at 200 by 200 pixels the
        // scale is 8 and the border 8.
        var size = modules.Count - 2 * (Frame - Margin);
        var scale = Math.Max(1, Math.Min(width, height) / size);
        var (left, top) = ((width - size * scale) / 2, (height - size * scale) / 2);

        var texture = new Texture(width, height);
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                var (column, row) = ((x - left) / scale, (height - 1 - y - top) / scale);
                // Integer division rounds towards zero, so pixels just before the code would fall
                // into column or row 0 without the first two checks.
                var isDark = x >= left && height - 1 - y >= top && column < size && row < size
                    && modules[row + Frame - Margin][column + Frame - Margin];
                texture.Put(x, y, isDark ? new Color(0, 0, 0) : new Color(1, 1, 1));
            }
        }

        return texture;
    }

    public void QQAuth(RawImage image) { }
    public void WeChatAuth(RawImage image) { }
}
