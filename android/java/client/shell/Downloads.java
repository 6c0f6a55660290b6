package client.shell;

import android.app.DownloadManager;
import android.content.ActivityNotFoundException;
import android.content.ContentResolver;
import android.content.ContentValues;
import android.content.Context;
import android.content.Intent;
import android.net.Uri;
import android.os.Build;
import android.os.Environment;
import android.provider.MediaStore;
import android.util.Base64;
import java.io.File;
import java.io.IOException;
import java.io.OutputStream;
import java.net.URLConnection;
import org.json.JSONArray;
import org.json.JSONException;

/** Puts pictures into the phone's album and other files among its downloads, one after the other and each in pieces. */
class Downloads {
  private static final boolean HAS_SHELF = Build.VERSION.SDK_INT >= 29;

  private final Context window;
  private final ContentResolver files;
  /** Of the file that is on its way. */
  private Uri place;
  private OutputStream content;
  /** The one before it, as other apps may open it. */
  private Uri kept;

  Downloads(Context window) {
    this.window = window;
    files = window.getContentResolver();
  }

  /** Nothing is the answer when there is no room, or no such file. */
  Boolean take(JSONArray call) throws JSONException {
    try {
      switch (call.getString(1)) {
        case "create":
          discard();
          create(fileName(call.getString(2)));
          return true;
        case "append":
          if (content == null) return null;
          content.write(Base64.decode(call.getString(2), Base64.DEFAULT));
          return true;
        case "finish":
          if (content == null) return null;
          finish();
          return true;
        default:
          return show();
      }
    } catch (IOException | IllegalArgumentException | IllegalStateException reason) {
      discard();
      return null;
    }
  }

  /** A name that leads to no other folder and hides nothing. */
  static String fileName(String asked) {
    return asked.replaceAll("[/\\\\:*?\"<>|\\x00-\\x1f]", "_").replaceAll("^\\.", "_");
  }

  private void create(String name) throws IOException {
    if (HAS_SHELF) {
      ContentValues file = new ContentValues();
      file.put(MediaStore.MediaColumns.DISPLAY_NAME, name);
      file.put(MediaStore.MediaColumns.IS_PENDING, 1);
      String type = URLConnection.guessContentTypeFromName(name);
      boolean isPicture = type != null && type.startsWith("image/");
      if (isPicture) file.put(MediaStore.MediaColumns.MIME_TYPE, type);
      Uri shelf = isPicture ? MediaStore.Images.Media.EXTERNAL_CONTENT_URI : MediaStore.Downloads.EXTERNAL_CONTENT_URI;
      place = files.insert(shelf, file);
    } else {
      File folder = Environment.getExternalStoragePublicDirectory(Environment.DIRECTORY_DOWNLOADS);
      folder.mkdirs();
      place = Uri.fromFile(unused(folder, name));
    }
    if (place == null) throw new IOException(name);
    content = files.openOutputStream(place);
  }

  /** An older file of the same name stays. */
  static File unused(File folder, String name) {
    File file = new File(folder, name);
    for (int copy = 1; file.exists(); copy++) {
      file = new File(folder, name.replaceFirst("(\\.\\w+|)$", " (" + copy + ")$1"));
    }
    return file;
  }

  private void finish() throws IOException {
    content.close();
    if (HAS_SHELF) {
      ContentValues file = new ContentValues();
      file.put(MediaStore.MediaColumns.IS_PENDING, 0);
      files.update(place, file, null, null);
      kept = place;
    } else {
      File file = new File(place.getPath());
      String type = URLConnection.guessContentTypeFromName(file.getName());
      DownloadManager all = window.getSystemService(DownloadManager.class);
      long id = all.addCompletedDownload(
        file.getName(),
        file.getName(),
        true,
        type == null ? "application/octet-stream" : type,
        file.getPath(),
        file.length(),
        true
      );
      kept = all.getUriForDownloadedFile(id);
    }
    content = null;
    place = null;
  }

  /** In the phone's own viewer for its kind; nothing when there is none. */
  private Boolean show() {
    Intent view = new Intent(Intent.ACTION_VIEW)
      .setDataAndType(kept, files.getType(kept))
      .addFlags(Intent.FLAG_GRANT_READ_URI_PERMISSION);
    try {
      window.startActivity(view);
      return true;
    } catch (ActivityNotFoundException none) {
      return null;
    }
  }

  /** Half a file must not pass for a whole one. */
  private void discard() {
    try {
      if (content != null) content.close();
    } catch (IOException full) {
      // it goes anyway
    }
    if (place != null && HAS_SHELF) files.delete(place, null, null);
    else if (place != null) new File(place.getPath()).delete();
    content = null;
    place = null;
  }
}
