/*
 * Contains the transitions themselves. ExcessiveSceneData works in two calls, folding the live
 * picture at step 1 and opening it at step 3, so the scene can change in between. ExcessivePieces
 * does everything in one routine: Change captures the screen, lets Leave move the still away,
 * turns the cameras to the texture and lets Come bring that in. Its two subclasses only cut the
 * picture up and choose the flights and pauses. Both kinds end by hiding the overlay and giving
 * the cameras back to the screen.
 */
namespace Client;

public partial class CameraMgr
{
    /// <summary>The map folds to a line and opens again as another one.</summary>
    public sealed class ExcessiveSceneData : ExcessiveData
    {
        private static readonly Vector3 vector3 = new(1, 0, 1);
        private readonly RawImage transformT;

        public ExcessiveSceneData(CameraMgr cameras) : base(cameras)
        {
            transformT = Piece("T0", "T0", default, new(screenX, screenY), new(0, 0, 1, 1));
            // Anchors in opposite corners without offsets stretch both boxes over their parents,
            // in place of the fixed size they were made with.
            foreach (var box in new[] { transform.Box!, transformT.Node.Box! })
            {
                box.AnchorMin = Vector2.Zero;
                box.AnchorMax = Vector2.One;
                box.OffsetMin = default;
                box.OffsetMax = default;
            }
        }

        /// <summary>
        /// Step 1 must precede step 3, as it alone gives the piece its texture, shows the overlay
        /// and turns the cameras to the texture. Other steps do nothing.
        /// </summary>
        public override void Excessive(int step)
        {
            if (step == 1)
            {
                Cameras.MakeExcessiveTexture();
                transformT.Texture = Cameras.ExcessiveRenderTexture;
                Cameras.DrawInto(Cameras.ExcessiveRenderTexture, Cameras.MapBgCamera, Cameras.TileCamera, Cameras.ObjCamera);
                transform.Active = true;
                // A transition that was broken off may have left another scale behind.
                transformT.Node.LocalScale = Vector3.One;
                Tween.Scale(transformT.Node, vector3, 0.6f);
                GameUIManager.Instance.ExcessiveGradualUI(true, true);
            }
            else if (step == 3)
                Start(Open());
        }

        private IEnumerator Open()
        {
            transformT.Node.LocalScale = Vector3.One;                      // so that all of it is painted before it is seen
            App.KeepPicture();
            // The piece stays at full size while the kept picture is on the screen, and drops to a
            // line only once that is released.
            while (App.IsPictureKept)
                yield return null;
            transformT.Node.LocalScale = vector3;
            Tween.Scale(transformT.Node, Vector3.One, 1);
            // The windows are called back halfway through the opening of one second; the second
            // pause lets it finish before the overlay is hidden.
            yield return Seconds(0.5f);
            GameUIManager.Instance.ExcessiveGradualUI(false, true);
            yield return Seconds(0.5f);
            transform.Active = false;
            Cameras.DrawInto(null, Cameras.MapBgCamera, Cameras.TileCamera, Cameras.ObjCamera);
        }
    }

    /// <summary>The picture of the old place leaves in pieces, and that of the new one comes.</summary>
    public abstract class ExcessivePieces(CameraMgr cameras) : ExcessiveData(cameras)
    {
        /// <summary>Both say how many seconds go by before the next step.</summary>
        protected abstract IEnumerable<float> Leave(Texture picture);
        protected abstract IEnumerable<float> Come(Texture picture);

        /// <summary>
        /// The step is ignored, since one call runs the whole change.
        /// </summary>
        public override void Excessive(int step) => Start(Change());

        private IEnumerator Change()
        {
            Camera?[] all = [Cameras.MapBgCamera, Cameras.TileCamera, Cameras.ObjCamera];
            // The capture reads the screen, so the cameras must draw there, and the frame must be
            // complete, before it is taken.
            Cameras.DrawInto(null, all);
            yield return Wait.EndOfFrame;
            CaptureScreen();
            yield return null;

            transform.Active = true;
            GameUIManager.Instance.ExcessiveGradualUI(true, false);
            foreach (var pause in Leave(texture2D!))
                yield return Seconds(pause);
            // From here on the pieces show a live picture, whereas those that left carried a
            // still.
            Cameras.DrawInto(Cameras.ExcessiveRenderTexture, all);
            foreach (var pause in Come(Cameras.ExcessiveRenderTexture!))
                yield return Seconds(pause);
            // Come can return while pieces are still flying. The longest flights take 1.5 seconds,
            // which this pause and the half second below cover together.
            yield return Seconds(1);
            GameUIManager.Instance.ExcessiveGradualUI(false, true);
            yield return Seconds(0.5f);
            transform.Active = false;
            Cameras.DrawInto(null, all);
        }
    }

    /// <summary>The old picture falls away in tiles, row by row, and the new one drops in.</summary>
    public sealed class ExcessiveEntryData : ExcessivePieces
    {
        /// <summary>
        /// Makes 64 tiles of 170.75 by 96.
        /// </summary>
        private const int w = 8, h = 8;
        private static readonly Vector2 deviation = new(0, screenY);

        public ExcessiveEntryData(CameraMgr cameras) : base(cameras)
        {
            var size = new Vector2(screenX / w, screenY / h);
            for (var i = 0; i < h; i++)
            {
                for (var j = 0; j < w; j++)
                {
                    // Tile 0_0 has its centre at (-597.625, 336), the top left; row numbers grow
                    // downwards.
                    var at = new Vector2((j + 0.5f) * size.X - screenX / 2, screenY / 2 - (i + 0.5f) * size.Y);
                    // Picture coordinates count upwards, unlike the rows, so row 0 takes the strip
                    // from 0.875 to 1.
                    Piece($"{j}_{i}", $"{j}_{i}", at, size, new(j / (float)w, 1 - (i + 1) / (float)h, 1f / w, 1f / h));
                }
            }
        }

        protected override IEnumerable<float> Leave(Texture picture)
        {
            // The bottom row goes first, and those above follow a few hundredths of a second
            // apart.
            for (var row = h - 1; row >= 0; row--)
            {
                Drop(row, picture, default, -deviation);
                yield return Rng.Float(0.02f, 0.05f);
            }

            // As long as the slowest tile can fall, so the last row is out of sight before the new
            // picture is handed over.
            yield return 1.5f;
        }

        protected override IEnumerable<float> Come(Texture picture)
        {
            // Rows still waiting lie one screen height below, where Leave sent them, until Drop
            // sets them above the screen.
            for (var row = 0; row < h; row++)
            {
                yield return Rng.Float(0.02f, 0.05f);
                Drop(row, picture, deviation, default);
            }
        }

        private void Drop(int row, Texture picture, Vector2 from, Vector2 to)
        {
            for (var j = 0; j < w; j++)
            {
                var n = $"{j}_{row}";
                GameObjects[n].Texture = picture;
                // Each tile gets its own time between 0.45 and 1.5 seconds, which breaks up the
                // straight edge of the row.
                Fly(GameObjects[n], positions[n] + from, positions[n] + to, (Rng.Float(0, 0.7f) + 0.3f) * 1.5f);
            }
        }
    }

    /// <summary>The picture bursts into quarters, and the new one flies together from outside.</summary>
    public sealed class ExcessiveQuitData : ExcessivePieces
    {
        /// <summary>
        /// Multiplies a quarter's resting place. The upper right one goes from (341.5, 192) to
        /// (1024.5, 576), where its inner edges just touch the screen's corner.
        /// </summary>
        private const float Outside = 3;

        public ExcessiveQuitData(CameraMgr cameras) : base(cameras)
        {
            for (var i = 0; i < 4; i++)
            {
                // Numbers 0 to 3 are upper left, upper right, lower left and lower right; 1 gives
                // right = 1 and low = 0.
                var (right, low) = (i % 2, i / 2);
                Piece($"{i}", $"T{i}", new((right - 0.5f) * screenX / 2, (0.5f - low) * screenY / 2), new(screenX / 2, screenY / 2),
                    new(right * 0.5f, 0.5f - low * 0.5f, 0.5f, 0.5f));
            }
        }

        protected override IEnumerable<float> Leave(Texture picture)
        {
            Burst(picture, 1, Outside, 1);
            // A little longer than the flight of one second, so the quarters are gone before Come
            // gives them the new picture.
            yield return 1.2f;
        }

        protected override IEnumerable<float> Come(Texture picture)
        {
            Burst(picture, Outside, 1, 1.5f);
            // Makes the method an iterator without pauses; Burst still runs, once Change asks for
            // the first value.
            yield break;
        }

        private void Burst(Texture picture, float from, float to, float seconds)
        {
            foreach (var (key, piece) in GameObjects)
            {
                piece.Texture = picture;
                // Scaling the resting place moves each quarter along its own diagonal from the
                // centre, so one call serves both directions.
                Fly(piece, positions[key] * from, positions[key] * to, seconds);
            }
        }
    }
}
