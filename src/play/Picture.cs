using System.Collections;
using Client;
using Engine;

namespace Play;

internal static class Picture
{
    /// <summary>Saves what the next whole frame shows; the step draws a frame.</summary>
    public static void Save(string file, Action step)
    {
        Bitmap? picture = null;
        CoroutineMgr.Instance.Run(Take());
        while (picture == null)
            step();
        File.WriteAllBytes(file, picture.ToPng());

        IEnumerator Take()
        {
            do
                yield return Wait.EndOfFrame;
            while (App.IsPictureKept);
            picture = Bitmap.Screen();
        }
    }
}
