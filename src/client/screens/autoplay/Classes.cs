namespace Client;

// Classes of this room that others name, until each has a file of its own.
public class WaiGuaJiaoBen : SingletonMono<WaiGuaJiaoBen>;
